/*
 * Turns the names and numbers in a game's data into sprites, sounds, fonts and colours. A
 * GamePicture is described first, then Load fetches its sprite, and Show puts colour and sprite on
 * an image. SuitText belongs between Load and Show, since it depends on whether a sprite was
 * loaded and may change the colour that Show applies.
 */
#include "games/common/GameContent.h"

#include "base/Fields.h"
#include "base/Palette.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Config.h"
#include "book_runtime/player/DynamicResourceHandler.h"
#include "draw/Image.h"

namespace {

// The weights add up to 1, so white gives 1, black 0 and pure green 0.59. Alpha plays no part.
float GetBrightness(Color color) { return 0.3f * color.r + 0.59f * color.g + 0.11f * color.b; }

}  // namespace

std::shared_ptr<Sprite> LoadTextureToSprite(std::shared_ptr<Texture> aTexture, int aType, float aBorderX,
                                            float aBorderY) {
    if (!aTexture) return nullptr;
    auto sprite = Sprite::Create(std::move(aTexture));
    if (aType != 0) sprite->border = {aBorderX, aBorderX, aBorderY, aBorderY};
    return sprite;
}

void LoadClipToEffect(std::shared_ptr<AudioClip> aClip, AudioEffect* aEffect) {
    if (aEffect) aEffect->SetAudioClip(std::move(aClip));
}

std::shared_ptr<Font> FindGameFont(std::string_view aId) {
    // Without a configuration there isn't even a default font, so callers must expect null.
    if (!Config::Instance) return nullptr;
    const FontData* font = Config::Instance->GetFontData(aId);
    return font ? font->mFontAsset : Config::Instance->GetDefaultFont();
}

bool IsLight(Color aColor) { return GetBrightness(aColor) > 0.5f; }

void GamePicture::Describe(Fields& fields, const std::string& aName) {
    fields(aName + "Color", color)(aName + "ImgRes", resource);
}

void GamePicture::DescribeWithBorders(Fields& fields, const std::string& aName) {
    Describe(fields, aName);
    fields(aName + "ImgBorderX", borderX)(aName + "ImgBorderY", borderY)(aName + "ImgType", type);
}

void GamePicture::Load(const DynamicResourceHandler& aResources) {
    sprite = LoadTextureToSprite(aResources.GetTexture(resource), type, borderX, borderY);
}

void GamePicture::SuitText(Color aTextColor) {
    constexpr float leastContrast = 0.25f;
    // White text on a ground of brightness 0.8 differs by only 0.2, which is below 0.25, so the
    // ground is replaced. On a ground of 0.7 the difference is 0.3 and the ground stays.
    const bool isReadable = std::abs(GetBrightness(aTextColor) - GetBrightness(color)) >= leastContrast;
    if (sprite || isReadable) return;
    // The alpha from the data is kept, and so is the whole colour if the palette lacks the name.
    color = Palette::Find(IsLight(aTextColor) ? "ink" : "card").value_or(color).WithAlpha(color.a);
}

void GamePicture::ShowSprite(Image* aTarget) const {
    if (!aTarget || !sprite) return;
    aTarget->SetSprite(sprite);
    aTarget->SetRadius(0);  // the template's shape belongs to the template's picture
    if (type > 0) aTarget->SetType(type == 1 ? Image::Type::Sliced : Image::Type::Tiled);
}

void GamePicture::Show(Image* aTarget) const {
    if (!aTarget) return;
    // Set even when no sprite was loaded; the image then keeps its own picture in this colour.
    aTarget->SetColor(color);
    ShowSprite(aTarget);
}
