/*
 * Loads a picture ahead of time, shows it over the page and fades it out. A loaded texture waits
 * in mNewTexture until Show takes it, so the picture on screen isn't disturbed by the next load.
 * Hide only starts a countdown, which OnFrame runs down.
 */
#include "book_runtime/player/LoadingScreen.h"

#include "book_runtime/player/ResourceHandler.h"
#include "draw/RawImage.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/CanvasGroup.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(LoadingScreen);

namespace {

constexpr int hideDelay = 5;  // frames

}  // namespace

void LoadingScreen::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("defaultScreen", mDefaultScreen)("customScreen", mCustomScreen)("customImage", mCustomImage)(
        "customGround", mCustomGround);
}

void LoadingScreen::OnCreate() { mFade = GetObject().Get<CanvasGroup>(); }

void LoadingScreen::LoadTexture(const std::string& aGuid) {
    mIsLoading = true;
    mIsLoaded = false;
    // Numbers the request so that a late answer can be recognised: if request 1 answers after
    // request 2 has begun, the numbers differ and its texture is dropped.
    const int request = ++mRequest;
    const auto answer = [this, request](const std::string&, std::shared_ptr<Texture> texture) {
        if (request == mRequest) OnTextureLoaded(std::move(texture));
    };
    ResourceHandler::Instance->LoadImage(*this, aGuid, answer, false);
}

void LoadingScreen::OnTextureLoaded(std::shared_ptr<Texture> aTexture) {
    mNewTexture = std::move(aTexture);
    mIsLoading = false;
    // Both flags change before the event, so a listener that asks IsLoaded gets true.
    mIsLoaded = true;
    EventLoadFinished();
}

void LoadingScreen::SetPlace(Vec2 aSize, Vec2 aPosition, std::optional<float> aCalculateWidth) {
    mSize = aSize;
    mPosition = aPosition;
    mCalculateWidth = aCalculateWidth;
}

void LoadingScreen::Show() {
    // Stops a fade still under way, which would otherwise hide the screen just shown.
    framesToHideLoadingScreen = -1;
    if (mFade) mFade->SetAlpha(1);
    // Taking the texture empties mNewTexture, so another Show without a new load falls back to the
    // default screen.
    mTexture = std::exchange(mNewTexture, nullptr);
    if (mCustomImage) {
        mCustomImage->SetTexture(mTexture);
        if (mTexture) {
            const float proportion =
                static_cast<float>(mTexture->GetHeight()) / static_cast<float>(mTexture->GetWidth());
            // A picture of 800 by 400 has the proportion 0.5, so a calculated width of 1000 gives
            // a height of 500.
            const Vec2 size = mCalculateWidth ? Vec2{*mCalculateWidth, *mCalculateWidth * proportion} : mSize;
            mCustomImage->GetRect().SetSize(size);
            mCustomImage->GetRect().SetLocalPosition(mPosition);
        }
    }
    mDefaultScreen->SetActive(!mTexture);
    mCustomScreen->SetActive(mTexture != nullptr);
    if (mCustomGround) mCustomGround->SetActive(true);
    GetObject().SetActive(true);
}

void LoadingScreen::Hide() {
    framesToHideLoadingScreen = hideDelay;
    if (mCustomGround) mCustomGround->SetActive(false);  // it would shine through the fading picture
}

void LoadingScreen::OnFrame() {
    if (framesToHideLoadingScreen < 0) return;
    // The countdown from 5 gives an alpha of 1, 0.8, 0.6, 0.4, 0.2 and 0. At 0 the object is
    // switched off, and the step to -1 ends the countdown.
    if (mFade) mFade->SetAlpha(static_cast<float>(framesToHideLoadingScreen) / hideDelay);
    if (framesToHideLoadingScreen == 0) GetObject().SetActive(false);
    --framesToHideLoadingScreen;
}

// Afterwards IsLoaded returns true, since nothing counts as loading.
void LoadingScreen::Clear() {
    mIsLoading = mIsLoaded = false;
    mDefaultScreen->SetActive(true);
    mCustomScreen->SetActive(false);
    if (mCustomImage) mCustomImage->SetTexture(nullptr);
    mTexture = mNewTexture = nullptr;
}
