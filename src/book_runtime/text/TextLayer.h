#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "book_runtime/layers/Layer.h"
#include "book_runtime/text/TextMeasures.h"
#include "scene/Template.h"

class Image;
class MaskableHighlight;
class RawImage;
class ScrollingExpandable;
class Text;
class Texture;
enum class Align;

// A text of the page, whose words light up as they are narrated. Right-to-left texts come as a picture with
// the places of their characters.
//
// Its source files: TextLayer.cpp (loading, look), TextLayerVisibility.cpp (variants, scrolling, dragging),
// TextLayerHighlight.cpp, TextLayerTooltips.cpp.
class TextLayer : public Layer {
public:
    enum class TextType { AlwaysVisible = -1, NormalText = 1, SyllableText = 2 };

    void Describe(Fields& fields) override;

    void Load(Page* aPage, std::shared_ptr<Xml::Layer> aData) override;
    void ResetTransform() override;

    // Look
    std::string GetText() override;
    void SetText(const std::string& aText) override;
    void ResetText() {}  // a hook for an editor
    Callback EventTextChanged;
    Text* GetTextComponent() const { return mTextComponent.Get(); }
    Color GetColor() const override;
    void SetColor(Color aColor) override;
    Align GetAlignment() const;
    void SetAlignment(Align aAlignment);
    bool IsAlignedByGeometry() const;
    void SetAlignedByGeometry(bool aIsAligned);
    bool IsArabic() const { return mIsArabic; }
    void SetArabic(bool aIsArabic) { mIsArabic = aIsArabic; }
    void UpdateFromVariable(Xml::VariableType aType) override;
    void SetAnimationTime(float aTime) override;

    // Background
    void LoadTextBackground();
    Color GetBackgroundColor() const;
    void SetBackgroundColor(Color aColor);
    bool IsBackgroundVisible() const;
    void SetBackgroundVisible(bool aIsVisible);

    // Variants: a page can have its text as it is written and with its syllables marked.
    void SetActive(bool aIsActive) override;
    void UpdateVisibilityByType(TextType aType);
    TextType GetTextTypeFromVariable() const;

    // Scrolling and dragging
    bool CanExpand() const;
    void SetCanExpand(bool aCanExpand);
    void SetInteractionEnabled(bool aIsEnabled) override;
    void SetInteractionType(InteractType aType) override;
    void OnBeginDrag(const PointerEvent& aPointer) override;
    void OnDrag(const PointerEvent& aPointer) override;
    void OnEndDrag(const PointerEvent& aPointer) override;

    // Highlights what is narrated at a time of the page.
    void SetHighlight(float aTime, bool aJumping);
    void ClearHighlight();
    bool IsHighlightEnabled() const { return mHighlightEnabled; }
    void SetHighlightEnabled(bool aIsEnabled);
    // As it was set last. The mark itself always takes the colour of the layer's variable.
    Color GetHighlightColor() const { return mHighlightColor; }
    void SetHighlightColor(Color aColor);
    float GetFirstHighlightTime() const;  // 0 without any
    float GetLastHighlightTime() const;
    LayerCallback EventHighlightChanged;

    // Explained words
    bool AreWordTooltipsEnabled() const { return mWordTooltipsEnabled; }
    void SetWordTooltipsEnabled(bool aAreEnabled);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void LoadResource(const std::string& aGuid, int aIndex) override;

private:
    void TakeSizeFromMarkup();
    void UpdateLook(Xml::VariableType aType);
    void LoadStyle();
    void LoadHighlightSpacing();
    void LoadArabicContentIfNeeded();
    void ShowArabicContent(std::shared_ptr<Texture> aTexture);

    void OnPagePlay();
    void OnPageStop();
    void Show(bool aIsShown);
    float GetTextHeight() const;
    void UpdateScrolling();  // only a text that is longer than its layer scrolls
    void StopScrolling();
    void ResetScrollingAtEndOfFrame();
    static Routine ResetScrolling(Ref<TextLayer> aLayer);

    int GetHighlightStart() const { return mHighlightStart; }
    int GetHighlightEnd() const { return mHighlightEnd; }
    Color GetMarkColor() const;
    MaskableHighlight& GetHighlight() const { return mIsArabic ? *mArabicHighlight : *mHighlight; }
    void UpdateGeometry();
    void UpdateScrollTarget();
    void ScrollToHighlight();

    void CreateWordUnderlines();

    Ref<ScrollingExpandable> mScrollRect;
    Ref<RectTransform> mContent;  // of a text that the program sets
    Ref<Text> mTextComponent;
    Ref<MaskableHighlight> mHighlight;
    Ref<RectTransform> mArabicContent;
    Ref<RawImage> mArabicImage;
    Ref<MaskableHighlight> mArabicHighlight;
    Ref<Image> mImageBackground;
    bool mIsArabic = false;
    bool mIsVariantShown = true;
    std::optional<TextMeasuresAdapter> mArabicMeasures;

    bool mHighlightEnabled = true;
    std::size_t mHighlightIndex = 0;  // of the next of the record's text timers
    int mHighlightStart = 0;
    int mHighlightEnd = 0;  // 0: nothing is highlighted
    Vec2 mHighlightSpacing;
    Color mHighlightColor;
    Color mDefaultHighlightColor;  // for books that say none
    float mScrollTargetPosition = 0;
    float mMinScrollSpeed = 25;  // units in a second
    float mMaxScrollSpeed = 250;

    Ref<SceneObject> mTooltipsTransform;
    Template mTooltipTemplate;
    bool mWordTooltipsInited = false;
    bool mWordTooltipsEnabled = true;
};
