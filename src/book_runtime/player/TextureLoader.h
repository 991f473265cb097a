/*
 * Holds one picture and the flags that tell how far its load has come.
 */
#pragma once

#include <memory>
#include <string>

#include "base/Event.h"
#include "draw/Texture.h"

// Loads one picture of the open book.
class TextureLoader : public Subscriber {
public:
    using Callback = Event<>;

    void Load(const std::string& aGuid);
    void Clear();
    bool IsLoading() const { return mIsLoading; }
    bool IsLoaded() const { return mIsLoaded; }
    // Also true before the first load and after a failed one, as there is nothing to wait for.
    bool IsReady() const { return !mHasTexture || mIsLoaded; }
    const std::shared_ptr<Texture>& GetTexture() const { return mTexture; }
    Callback EventLoadFinished;  // also when nothing was to be loaded

private:
    void OnTextureLoaded(std::shared_ptr<Texture> aTexture);

    bool mHasTexture = false;
    std::shared_ptr<Texture> mTexture;
    bool mIsLoading = false;
    bool mIsLoaded = false;
    // Passed on as `aKeepLoaded`.
    bool mKeepTexture = false;
};
