#pragma once

#include "scene/Template.h"
#include "screens/framework/binding/Presenter.h"
#include "screens/framework/pictures/DynamicImage.h"
#include "screens/layout/IMobileRefreshEvent.h"

class Image;
class Pictora;

// Shows a remote picture in a child "DisplayImage", which fades in over the object's own `Image`. That image
// is the placeholder, and the picture takes its shape.
class ImagePresenter : public Presenter, public IMobileRefreshEvent {
public:
    Binding<DynamicImage> imageField;
    Template loaderTemplate;  // shown while it loads
    float fadeTime = 2;
    bool preserveAspect = true;
    Event<> OnLoaded;  // after the fade
    Event<> OnError;

    void Describe(Fields& f) override;
    const PresenterPropertyProperty& GetSourceProperty() const override { return imageField; }
    void UIRefreshDerived() override;
    void OnMobileRefresh() override;

    const std::string& GetLoadedImageUrl() const { return mLoadedUrl; }

protected:
    void OnEnable() override;
    void OnDestroy() override;

private:
    bool IsSharp() const;
    void Sharpen();
    void Clear();
    void StopRequest();
    void CreateDisplayImage();
    void TakeLookOfPlaceholder();
    void CreateLoader();
    void Request(const std::string& url, float fade);
    bool TakeShownPicture();
    void TryAgain();
    int GetPriority() const;
    void ShowLoader(bool isShown);

    void OnTextureLoaded(const std::string& url);
    void OnFailed(const std::string& url, const std::string& message);

    Ref<Image> mDisplay;
    Ref<SceneObject> mLoader;
    Ref<Pictora> mRequest;  // until its fade is over
    std::string mUrl;       // of the picture that it should show
    std::string mRequestedUrl;
    std::string mLoadedUrl;
    Vec2 mRequestedSize;
    float mRetryTime = 0;     // seconds from a failure to the next try, longer each time
    bool mIsOverdue = false;  // the time for the next try came while it was hidden
};
