#pragma once

#include <memory>
#include <string>

#include "draw/Texture.h"

// A picture file of our own, decoded at one width. Shared by all who show it so, and kept for a few seconds
// after the last of them, since the next screen often shows it too.
class AssetPicture : public Subscriber {
public:
    // An SVG is drawn at `size` pixels; other files have their own.
    static std::shared_ptr<AssetPicture> Get(const std::string& file, Vec2 size);
    static void ReleaseUnused();       // in every frame
    static std::size_t CountPixels();  // of all that are kept

    AssetPicture(std::string file, int width) : mFile(std::move(file)), mWidth(width) {}

    int GetWidth() const { return mWidth; }
    bool IsDecoded() const { return mIsDecoded; }  // also when that failed
    const std::shared_ptr<Texture>& GetTexture() const { return mTexture; }
    void DecodeNow();

private:
    void DecodeInBackground();
    void SetTexture(std::shared_ptr<Texture> texture);

    const std::string mFile;
    const int mWidth;
    std::shared_ptr<Texture> mTexture;
    bool mIsDecoded = false;
    float mUnusedSeconds = 0;
};
