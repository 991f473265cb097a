/*
 * Requests one picture from the resource handler and keeps the answer, while a second `Load`
 * during a running one only sends the event.
 */
#include "book_runtime/player/TextureLoader.h"

#include "book_runtime/player/ResourceHandler.h"

void TextureLoader::Load(const std::string& aGuid) {
    if (mIsLoading || !ResourceHandler::Instance || !ResourceHandler::Instance->Get(aGuid))
        return EventLoadFinished();
    // Set before the request, because a cached picture is answered inside the call.
    mIsLoading = mHasTexture = true;
    mIsLoaded = false;
    const auto answer = [this](const std::string&, std::shared_ptr<Texture> texture) {
        OnTextureLoaded(std::move(texture));
    };
    ResourceHandler::Instance->LoadImage(*this, aGuid, answer, mKeepTexture);
}

void TextureLoader::OnTextureLoaded(std::shared_ptr<Texture> aTexture) {
    mTexture = std::move(aTexture);
    mIsLoading = false;
    // True after a failed load too.
    mIsLoaded = true;
    mHasTexture = mTexture != nullptr;
    EventLoadFinished();
}

void TextureLoader::Clear() {
    mTexture = nullptr;
    mHasTexture = mIsLoading = mIsLoaded = false;
}
