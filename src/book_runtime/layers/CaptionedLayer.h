#pragma once

#include <optional>

#include "book_runtime/layers/Layer.h"
#include "book_runtime/text/TextMeasures.h"
#include "draw/Image.h"

class RawImage;
class Text;

// What buttons and cards share: a caption, and pictures with a border that keeps its size. Right-to-left
// captions are pictures with measures, and take the caption's place.
class CaptionedLayer : public Layer {
public:
    void Describe(Fields& fields) override;

    void SetColor(Color aColor) override;  // of the caption too
    void SetText(const std::string& aText) override;
    Text* TextComponent() const { return mText.Get(); }
    bool IsArabic() const { return mIsArabic; }
    void SetArabic(bool aIsArabic) { mIsArabic = aIsArabic; }

    std::shared_ptr<Sprite> CreateSprite(std::shared_ptr<Texture> aTexture) const;  // none without a texture
    Image::Type ImageType() const;

protected:
    // The object that a right-to-left picture replaces.
    virtual SceneObject* GetCaptionContent() const = 0;
    virtual Color GetArabicColor(const TextMeasuresAdapter& aMeasures) const = 0;

    void LoadCaption();
    void ReadBorder();
    void LoadArabicResourcesIfNeeded();
    void SetCaptionColor(Color aColor);  // also of a right-to-left one

    Ref<Text> mText;
    Ref<SceneObject> mArabicContent;
    Ref<RawImage> mArabicImage;
    std::optional<TextMeasuresAdapter> mArabicMeasures;
    bool mIsArabic = false;
    Vec2 mBorder;  // in pixels: left and right, top and bottom
    bool mTiled = false;

private:
    void OnArabicImageLoaded(std::shared_ptr<Texture> aTexture);
};
