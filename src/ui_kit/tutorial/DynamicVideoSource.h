#pragma once

#include "scene/Component.h"
#include "screens/layout/IMobileRefreshEvent.h"

class RawImage;
class ScrollSnap;
class Texture;
class VideoPlayer;

// Plays the film of the tutorial page in view, in the app's language, with the `VideoPlayer` of its object.
// Until that runs, the page shows its stills and a spinner.
class DynamicVideoSource : public Component, public IMobileRefreshEvent {
public:
    void Describe(Fields& fields) override;

    void ClearVideoOutputs();  // for the pages' notice of a change
    void OnMobileRefresh() override;

protected:
    void OnEnable() override;
    void OnFrame() override { SetupRenderTexture(); }
    void OnDisable() override;

private:
    using Screens = std::vector<Ref<RawImage>>;

    std::string GetFilm(bool aIsMobile, int aPanel) const;  // of a film and its still, without their ends
    Routine LoadVideoClip();
    void SetupRenderTexture();
    static void Show(const Screens& aScreens, const std::shared_ptr<Texture>& aPicture);
    void ShowStills();
    void ApplyPlaceholderRefresh();
    void HidePlaceholders();

    std::string videoSourceFolderName;
    Ref<ScrollSnap> mScrollSnap;
    // The images that show the film on each kind of device.
    Screens videoRenderTextureMobile;
    Screens videoRenderTextureTablet;
    Ref<SceneObject> loaderSpinner;
    std::vector<Ref<SceneObject>> placeholders;  // two for each page, with `phone.active` or `tablet.active`

    Ref<VideoPlayer> mPlayer;
    std::string currentVideoClip;  // below assets/; "" for none
    int panelIndex = 0;
};
