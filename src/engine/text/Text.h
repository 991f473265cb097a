#pragma once

#include <string>

#include "text/TextLayout.h"
#include "ui/Graphic.h"
#include "ui/LayoutContent.h"

// Shows a text in its object's rectangle.
class Text : public Graphic, public ILayoutContent {
public:
    // In the frame's layout step, when the text was laid out anew since the last one.
    Event<> onLaidOut;

    void Describe(Fields& fields) override;

    const std::string& GetText() const { return mContent.text; }
    void SetText(std::string text) { Change(mContent.text, std::move(text)); }

    const TextStyle& GetStyle() const { return mContent.style; }
    void SetStyle(const TextStyle& style) { Change(mContent.style, style); }
    void SetFont(std::shared_ptr<Font> font) { Change(mContent.style.font, std::move(font)); }
    void SetSize(float size) { Change(mContent.style.size, size); }
    void SetAlign(Align align) { Change(mContent.style.align, align); }
    void SetAlignedByInk(bool isAligned) { Change(mContent.style.isAlignedByInk, isAligned); }

    // How the text stands now, hidden or not. Cheap when nothing has changed.
    const TextLayout& GetLayout() const;
    float GetFontSize() const { return GetLayout().fontSize; }  // the chosen one for best fit

    Rect GetBounds() override;
    LayoutNeed GetNeededWidth() override;
    LayoutNeed GetNeededHeight(float width) override;

protected:
    void FillMesh(Mesh& mesh) override;
    void OnFieldsSet() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class RunningTexts;

    struct Content {
        std::string text;
        TextStyle style;
        bool operator==(const Content&) const = default;
    };

    void Update();  // in the frame's layout step
    TextLayout::Place FindPlace() const;

    Content mContent;

    mutable TextLayout mLayout;
    mutable Content mLaidOut;  // what `mLayout` was made from
    mutable Rect mLaidOutIn;
    mutable bool mIsTold = false;

    // For layouts, which ask more often than things change.
    Content mMeasured;
    std::optional<float> mNeededWidth;
    std::optional<std::pair<float, float>> mNeededHeight;  // with the width that it is for

    TextLayout::Place mPlace;  // in the last frame
    TextLayout::Place mDrawnAt;
    bool mIsResting = false;
};
