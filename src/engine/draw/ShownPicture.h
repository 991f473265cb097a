#pragma once

#include <memory>

#include "draw/Sprite.h"

class AssetPicture;

// The pixels that an image shows of its sprite: an asset's at the size shown, and their grey copy.
class ShownPicture {
public:
    // Asks for the asset at `scale` pixels of the screen for one of its own. Until they are there, those of
    // another size stay.
    void Request(const Sprite& sprite, float scale, bool isUrgent);
    bool IsAwaited() const { return mNext && !mAsset; }  // there is nothing to show yet

    std::shared_ptr<Texture> GetTexture(const Sprite& sprite, bool isGrey);

private:
    std::shared_ptr<AssetPicture> mAsset;
    std::shared_ptr<AssetPicture> mNext;
    std::shared_ptr<Texture> mColored;  // that the grey one was made from
    std::shared_ptr<Texture> mGrey;
};
