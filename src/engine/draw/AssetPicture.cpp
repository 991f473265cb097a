/*
 * Keeps decoded picture files in a map that all users share, by file name and whole width. Small
 * ones are decoded within Get(), larger ones arrive later and have the canvas drawn again.
 * ReleaseUnused() lets go of those that nobody else holds.
 */
#include "draw/AssetPicture.h"

#include <map>

#include "base/Clock.h"
#include "draw/Pictures.h"
#include "ui/Canvas.h"

namespace {

constexpr float secondsKept = 3;
// An icon is drawn in less time than it would wait for a worker.
constexpr float mostPixelsAtOnce = 160 * 160;

std::map<std::pair<std::string, int>, std::shared_ptr<AssetPicture>> pictures;

}  // namespace

std::shared_ptr<AssetPicture> AssetPicture::Get(const std::string& file, Vec2 size) {
    // The height isn't part of the key; it counts only for whether a new picture is decoded at
    // once.
    auto& picture = pictures[{file, int(size.x)}];
    if (picture) return picture;
    picture = std::make_shared<AssetPicture>(file, int(size.x));
    if (size.x * size.y <= mostPixelsAtOnce) {
        picture->DecodeNow();
    } else {
        picture->DecodeInBackground();
    }
    return picture;
}

void AssetPicture::ReleaseUnused() {
    const auto released = std::erase_if(pictures, [](const auto& entry) {
        float& unused = entry.second->mUnusedSeconds;
        // A count of 1 is the map's own pointer. Any other holder sets the time back to 0.
        unused = entry.second.use_count() == 1 ? unused + Clock::GetDelta() : 0;
        return unused > secondsKept;
    });
    if (released > 0) Canvas::SetDirty();  // the graphics side frees its copies when it draws
}

std::size_t AssetPicture::CountPixels() {
    std::size_t count = 0;
    for (const auto& [key, picture] : pictures) {
        if (const auto& texture = picture->mTexture) count += texture->GetWidth() * texture->GetHeight();
    }
    return count;
}

void AssetPicture::DecodeNow() {
    if (!mIsDecoded) SetTexture(Pictures::Read(mFile, mWidth));
}

void AssetPicture::DecodeInBackground() {
    const auto answer = [this](std::shared_ptr<Texture> texture) {
        // DecodeNow() may have been quicker than the worker; its texture then stays.
        if (mIsDecoded) return;
        SetTexture(std::move(texture));
        Canvas::SetDirty();
    };
    Pictures::Load(*this, mFile, answer, mWidth);
}

void AssetPicture::SetTexture(std::shared_ptr<Texture> texture) {
    mTexture = std::move(texture);
    // Set for an empty texture too, so that DecodeNow() doesn't try a failed file again.
    mIsDecoded = true;
}
