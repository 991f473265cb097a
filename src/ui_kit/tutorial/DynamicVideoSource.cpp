/*
 * Plays the film of the current tutorial page and covers the wait with stills and a spinner.
 * Enabling, a page change or a change of layout starts `LoadVideoClip`, which finds the file,
 * loads it and waits until it plays. Meanwhile each frame hands the player's texture to the images
 * of the current kind of device. `panelIndex` picks both the film and the page's pair of stills,
 * and `currentVideoClip` tells a waiting routine whether its film is still wanted.
 */
#include "ui_kit/tutorial/DynamicVideoSource.h"

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "data_model/providers/IAppSettingsDatabase.h"
#include "draw/Image.h"
#include "draw/RawImage.h"
#include "local_db/LocalData.h"
#include "media/VideoPlayer.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "scene/ShapeValues.h"
#include "screens/layout/Mobile.h"
#include "ui/ScrollSnap.h"

REGISTER_COMPONENT(DynamicVideoSource);

void DynamicVideoSource::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("folder", videoSourceFolderName)("scrollSnap", mScrollSnap);
    fields("mobileImages", videoRenderTextureMobile)("tabletImages", videoRenderTextureTablet);
    fields("spinner", loaderSpinner)("placeholders", placeholders)("currentVideoClip", currentVideoClip);
    fields.Operation("ClearVideoOutputs", &DynamicVideoSource::ClearVideoOutputs);
}

void DynamicVideoSource::OnEnable() {
    // Each showing begins at the first page, so the index is reset before the stills and the film
    // are chosen by it.
    panelIndex = 0;
    HidePlaceholders();
    SetupRenderTexture();
    if (loaderSpinner) loaderSpinner->SetActive(true);
    if (videoSourceFolderName.empty()) {
        return LogError(GetPath() +
                        ": the folder of the app tutorial videos must be set on the screen's video player");
    }
    mPlayer = GetObject().Get<VideoPlayer>();
    ShowStills();
    StartRoutine(LoadVideoClip());
    if (mScrollSnap) mScrollSnap->Reset();
}

void DynamicVideoSource::OnDisable() {
    currentVideoClip.clear();
    if (mPlayer) mPlayer->Close();
    // Runs after the player is closed, so that the images follow its state once more, as no frame
    // step does it now.
    SetupRenderTexture();
}

void DynamicVideoSource::ClearVideoOutputs() {
    // A target equal to the panel count is one past the last page and has no film.
    if (!IsRunning() || !mScrollSnap || mScrollSnap->GetTargetPanel() == mScrollSnap->GetPanelCount()) return;
    panelIndex = mScrollSnap->GetTargetPanel();
    StartRoutine(LoadVideoClip());
}

void DynamicVideoSource::OnMobileRefresh() {
    currentVideoClip.clear();
    if (IsRunning()) StartRoutine(LoadVideoClip());
}

// The film

std::string DynamicVideoSource::GetFilm(bool aIsMobile, int aPanel) const {
    // For folder "intro" and panel 0 on a phone, the path ends in /mobile/intro/1, as files count
    // from 1. The callers add the ending.
    const auto language = LocalData::settingsDatabase().Settings().language;
    return "app-tutorial-videos/" + std::string(Translations::GetName(language)) +
           (aIsMobile ? "/mobile/" : "/") + videoSourceFolderName + "/" + std::to_string(aPanel + 1);
}

Routine DynamicVideoSource::LoadVideoClip() {
    const std::string clip = GetFilm(Mobile::IsMobile(), panelIndex) + ".mp4";
    const std::string file = Folders::FindAsset(clip);
    // A missing file leaves the name empty; the old film is still closed, but nothing is loaded.
    currentVideoClip = Files::Exists(file) ? clip : "";
    if (!mPlayer) co_return;
    mPlayer->Close();
    if (currentVideoClip.empty()) co_return;
    // The callback holds the player reference itself and needs nothing else of this component.
    mPlayer->Load(file, [player = mPlayer](bool isPrepared) {
        if (isPrepared) player->Play();
    });
    if (!loaderSpinner) co_return;

    while (!mPlayer->IsPlaying()) co_await NextFrame();
    loaderSpinner->SetActive(false);
    co_await Seconds{0.5f};
    // The page may have changed during the wait; a routine for another film then leaves the stills
    // alone.
    if (currentVideoClip == clip) ApplyPlaceholderRefresh();
}

// The other device's images are cleared first, so an image in both lists ends with the picture.
void DynamicVideoSource::SetupRenderTexture() {
    const auto picture = mPlayer ? mPlayer->GetTexture() : nullptr;
    Show(Mobile::IsMobile() ? videoRenderTextureTablet : videoRenderTextureMobile, nullptr);
    Show(Mobile::IsMobile() ? videoRenderTextureMobile : videoRenderTextureTablet, picture);
}

void DynamicVideoSource::Show(const Screens& aScreens, const std::shared_ptr<Texture>& aPicture) {
    for (const auto& screen : aScreens) {
        if (!screen) continue;
        screen->SetEnabled(aPicture != nullptr);
        // This runs every frame, so the texture is set only when it differs.
        if (screen->GetTexture() != aPicture) screen->SetTexture(aPicture);
    }
}

// The stills

void DynamicVideoSource::ShowStills() {
    // Stills come in pairs, tablet before phone: index 3 is the phone still of panel 1, whose file
    // is 2.webp.
    for (int i = 0; i < std::ssize(placeholders); ++i) {
        const auto& placeholder = placeholders[static_cast<std::size_t>(i)];
        if (auto* image = placeholder ? placeholder->Get<Image>() : nullptr)
            image->SetSprite(Sprite::Find(GetFilm(i % 2 == 1, i / 2) + ".webp"));
    }
}

// Brings all stills back, fitted to the device's shape, and then hides the pair of the page that
// now plays. Hiding must come last, or the loop would show that pair again.
void DynamicVideoSource::ApplyPlaceholderRefresh() {
    if (std::ssize(placeholders) < 2 * panelIndex + 2) return;
    for (const auto& placeholder : placeholders) {
        if (!placeholder) continue;
        placeholder->SetActive(true);
        ShapeValues::Rewrite(*placeholder, GetDeviceShape());
    }
    HidePlaceholders();
}

void DynamicVideoSource::HidePlaceholders() {
    // Panel 1 has the stills 2 and 3; if the list is too short for the pair, none is hidden.
    const auto first = 2 * static_cast<std::size_t>(panelIndex);
    if (placeholders.size() < first + 2) return;
    for (const auto& placeholder : {placeholders[first], placeholders[first + 1]}) {
        if (placeholder) placeholder->SetActive(false);
    }
}
