/*
 * Gives a layer its caption, the border and tiling of its pictures, and the picture that stands in
 * for right-to-left text. LoadCaption has to run before LoadArabicResourcesIfNeeded, which goes by
 * the flag it reads. ReadBorder likewise has to come before CreateSprite and ImageType, which look
 * only at the stored values. The right-to-left picture arrives through OnArabicImageLoaded, which
 * places it by its measures and then reports the resource as loaded.
 */
#include "book_runtime/layers/CaptionedLayer.h"

#include "book_runtime/text/TextVariables.h"
#include "draw/RawImage.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

using Xml::VariableType;

void CaptionedLayer::Describe(Fields& fields) {
    Layer::Describe(fields);
    fields("text", mText)("arabicContent", mArabicContent)("arabicImage", mArabicImage);
}

void CaptionedLayer::SetColor(Color aColor) {
    mColor = aColor;
    if (mText) mText->SetColor(aColor);
}

void CaptionedLayer::SetCaptionColor(Color aColor) {
    if (mText) mText->SetColor(aColor);
    if (mArabicImage) mArabicImage->SetColor(aColor);
}

void CaptionedLayer::SetText(const std::string& aText) {
    Layer::SetText(aText);
    if (mText) mText->SetText(aText);
}

void CaptionedLayer::LoadCaption() {
    // Read before the check for a text, so that a layer without one still knows which kind of
    // caption it has.
    mIsArabic = GetVariableValue<bool>(VariableType::IsArabic);
    if (!mText) return;
    mText->SetText(GetText());
    mText->SetStyle(ReadTextStyle(*this, mText->GetStyle()));
}

// Pictures

void CaptionedLayer::ReadBorder() {
    // One half alone changes nothing: the border is taken over only when both variables are there.
    if (HasVariable(VariableType::BorderX) && HasVariable(VariableType::BorderY)) {
        mBorder = {static_cast<float>(GetVariableValue<int>(VariableType::BorderX)),
                   static_cast<float>(GetVariableValue<int>(VariableType::BorderY))};
    }
    if (HasVariable(VariableType::Tiled)) mTiled = GetVariableValue<bool>(VariableType::Tiled);
}

std::shared_ptr<Sprite> CaptionedLayer::CreateSprite(std::shared_ptr<Texture> aTexture) const {
    if (!aTexture) return nullptr;
    const Rect whole = aTexture->GetRect();
    // A border of {12, 8} becomes the margins 12, 12, 8, 8.
    return Sprite::Create(std::move(aTexture), whole, {mBorder.x, mBorder.x, mBorder.y, mBorder.y});
}

Image::Type CaptionedLayer::ImageType() const {
    // Tiling wins over a border. Untiled, {12, 0} gives Sliced and {0, 0} gives Simple.
    if (mTiled) return Image::Type::Tiled;
    return mBorder.Length() > 0 ? Image::Type::Sliced : Image::Type::Simple;
}

// Right-to-left captions

void CaptionedLayer::LoadArabicResourcesIfNeeded() {
    if (SceneObject* caption = GetCaptionContent()) caption->SetActive(!mIsArabic);
    if (mArabicContent) mArabicContent->SetActive(mIsArabic);
    // There is no picture to fetch, but the resource must still be reported, or a counted load
    // would not finish.
    if (!mIsArabic) return OnResourceLoaded();
    LoadPicture(GetResourceGuid(ArabicResourceIndex),
                [this](std::shared_ptr<Texture> texture) { OnArabicImageLoaded(std::move(texture)); });
}

void CaptionedLayer::OnArabicImageLoaded(std::shared_ptr<Texture> aTexture) {
    mArabicMeasures = TextMeasuresAdapter::Read(GetVariableValue<std::string>(VariableType::ArabicMeasures));
    const bool isShown = aTexture && mArabicMeasures && mArabicContent && mArabicImage;
    if (isShown) {
        // The picture hangs from the top of its content. Its text, without the padding, is what gets aligned.
        const float height = mArabicContent->GetRect().GetHeight();
        const float textTop = mArabicMeasures->GetOffsetToTextTop();
        // With a content height of 100 and text from 10 to 50 in the picture, top gives 10, middle
        // 20 + 10 - 50 = -20, and bottom 50 - 100 = -50.
        float y = textTop;
        if (mArabicMeasures->vertAlignment == TextMeasures::VAlignment::Bottom) {
            y = mArabicMeasures->GetOffsetToTextBottom() - height;
        } else if (mArabicMeasures->vertAlignment == TextMeasures::VAlignment::Middle) {
            y = mArabicMeasures->GetTextHeight() / 2 + textTop - height / 2;
        }
        RectTransform& rect = mArabicImage->GetRect();
        rect.SetSize(aTexture->GetRect().Size());
        rect.SetAnchoredPosition({0, y});
        mArabicImage->SetTexture(std::move(aTexture));
        mArabicImage->SetColor(GetArabicColor(*mArabicMeasures));
    } else if (mArabicContent) {
        // A missing picture or missing measures hide the content again; the resource is reported
        // below in either case.
        mArabicContent->SetActive(false);
    }
    OnResourceLoaded();
}
