/*
 * Picks the pixels for a sprite at its size on the screen. Request holds the asset shown and the
 * one on its way, and swaps them once the new one is decoded. GetTexture hands out the former, or
 * the sprite's own texture while there is none.
 */
#include "draw/ShownPicture.h"

#include "draw/AssetPicture.h"

namespace {

constexpr float longestSide = 4096;

// Only SVG files follow the scale: 100 by 50 at scale 50 would be 5000 wide, so the limit makes it
// 4096 by 2048.
Vec2 FindPixelSize(const Sprite& sprite, float scale) {
    const Vec2 own = sprite.rect.Size();
    if (!sprite.name.ends_with(".svg")) return own;
    const Vec2 size = own * std::min(scale, longestSide / std::max(own.x, own.y));
    return {std::max(std::round(size.x), 1.0f), size.y};
}

// What pulses or settles is not drawn anew for each of its sizes.
bool IsSharpAt(const AssetPicture& picture, float width) {
    const float stretch = width / float(picture.GetWidth());
    return stretch > 0.7f && stretch < 1.08f;
}

std::shared_ptr<Texture> CopyGrey(const Texture& texture) {
    std::vector<std::uint8_t> pixels = texture.GetPixels();
    for (std::size_t i = 0; i < pixels.size(); i += 4) {
        // The weights add up to 256, so white stays 255; alpha is left alone.
        const int brightness = (77 * pixels[i] + 150 * pixels[i + 1] + 29 * pixels[i + 2]) / 256;
        std::fill_n(&pixels[i], 3, std::uint8_t(brightness));
    }
    return std::make_shared<Texture>(texture.GetWidth(), texture.GetHeight(), std::move(pixels));
}

}  // namespace

void ShownPicture::Request(const Sprite& sprite, float scale, bool isUrgent) {
    if (sprite.file.empty() || !(scale > 0)) return;
    const Vec2 size = FindPixelSize(sprite, scale);
    // An urgent request drops one that is still under way, so that the code below can decode at
    // once.
    if (mNext && (mNext->IsDecoded() || isUrgent)) {
        if (mNext->IsDecoded()) mAsset = mNext;
        mNext.reset();
    }
    if (mNext || (mAsset && IsSharpAt(*mAsset, size.x))) return;

    mNext = AssetPicture::Get(sprite.file, size);
    if (isUrgent) mNext->DecodeNow();
    if (mNext->IsDecoded()) mAsset = std::move(mNext);
}

std::shared_ptr<Texture> ShownPicture::GetTexture(const Sprite& sprite, bool isGrey) {
    const auto& texture = mAsset ? mAsset->GetTexture() : sprite.texture;
    if (!isGrey || !texture) return texture;
    if (std::exchange(mColored, texture) != texture) mGrey = CopyGrey(*texture);
    return mGrey;
}
