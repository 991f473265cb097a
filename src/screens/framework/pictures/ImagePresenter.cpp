#include "screens/framework/pictures/ImagePresenter.h"

#include <map>

#include "base/Files.h"
#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/pictures/LazyLoader.h"
#include "screens/framework/pictures/Pictora.h"
#include "screens/framework/pictures/PictureFetch.h"
#include "ui/RectTransform.h"

namespace {

constexpr Color white{1, 1, 1, 1};
constexpr float firstRetryTime = 5;

void StretchOverParent(RectTransform& rect, float scale) {
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetPivot({0.5f, 0.5f});
    rect.SetOffsets({}, {});
    rect.SetScale({scale, scale});
}

struct ShownPicture {
    std::weak_ptr<Sprite> sprite;
    Vec2 size;  // that it was loaded for
};

// By address, as long as somebody shows them.
std::map<std::string, ShownPicture> shownPictures;

std::string FindCachedAlternative(const DynamicImage& image) {
    using enum DynamicImage::Res;
    for (const auto& links : image.alternatives) {
        if (!links) continue;
        for (const auto size : {original_xl, optimal, original_m, original_s}) {
            const std::string url = DynamicImage::GetImageUrlValue(*links, size);
            if (!url.empty() && Files::Exists(Pictora::GetCachedFile(url))) return url;
        }
    }
    return "";
}

}  // namespace

REGISTER_COMPONENT(ImagePresenter);

void ImagePresenter::Describe(Fields& f) {
    Presenter::Describe(f);
    f("imageField", imageField)("loaderTemplate", loaderTemplate)("fadeTime", fadeTime);
    f("preserveAspect", preserveAspect)("OnLoaded", OnLoaded)("OnError", OnError);
    f.Value("loadedImageUrl", &ImagePresenter::GetLoadedImageUrl);
    f.Operation("TryAgain", &ImagePresenter::TryAgain);
}

void ImagePresenter::UIRefreshDerived() {
    const auto image = GetPropertyValue<DynamicImage>();
    mUrl = image.url;
    if (!mUrl.empty() && (mUrl == mLoadedUrl || image.Offers(mLoadedUrl))) {
        TakeLookOfPlaceholder();
        return Sharpen();
    }
    Clear();
    if (mUrl.empty()) return;
    CreateDisplayImage();
    if (TakeShownPicture()) return;
    CreateLoader();
    mRetryTime = firstRetryTime;
    Request(mUrl, fadeTime);
}

// When a row leaves a list, the pictures of those below it move up without fading in again.
bool ImagePresenter::TakeShownPicture() {
    const auto shown = shownPictures.find(mUrl);
    if (shown == shownPictures.end()) return false;
    const auto& [picture, size] = shown->second;
    const auto sprite = picture.lock();
    if (!sprite || size != PictureFetch::GetShownSize(GetRect())) return false;
    mRequestedSize = size;
    mDisplay->SetSprite(sprite);
    mDisplay->SetColor(white);
    OnTextureLoaded(mUrl);
    OnLoaded();
    return true;
}

// A weak line loses one picture and brings the next. What can't be seen waits until it is shown.
void ImagePresenter::TryAgain() {
    // Without its picture, the object itself may be hidden.
    const SceneObject* holder = GetObject().GetParent();
    mIsOverdue = !holder || !holder->IsActiveInTree();
    if (!mIsOverdue) Request(mUrl, fadeTime);
}

void ImagePresenter::OnEnable() {
    if (mIsOverdue) Request(mUrl, fadeTime);
}

// The window may have grown.
void ImagePresenter::OnMobileRefresh() {
    if (!mLoadedUrl.empty() && GetObject().IsActiveInTree()) Sharpen();
}

// The picture itself stays to the end of the frame, for the row that takes this one's place.
void ImagePresenter::OnDestroy() { StopRequest(); }

// A picture was shrunk to the size that it had when its request started; much larger, it would be blurred.
bool ImagePresenter::IsSharp() const {
    constexpr float mostGrowth = 1.25f;
    const Vec2 size = PictureFetch::GetShownSize(GetRect());
    return size.x <= mRequestedSize.x * mostGrowth && size.y <= mRequestedSize.y * mostGrowth;
}

// The picture stays until the larger one takes its place.
void ImagePresenter::Sharpen() {
    const bool isComing = mRequest && mRequestedUrl == mUrl;
    if (!IsSharp() || (mUrl != mLoadedUrl && !isComing)) Request(mUrl, 0);
}

void ImagePresenter::StopRequest() {
    CancelCalls("TryAgain");
    mIsOverdue = false;
    const Ref<Pictora> request = std::exchange(mRequest, nullptr);
    if (!request) return;
    if (LazyLoader::Instance) LazyLoader::Instance->Remove(*request);
    request->Stop();
}

void ImagePresenter::Clear() {
    StopRequest();
    mLoadedUrl.clear();
    ShowLoader(false);
    if (!mDisplay) return;
    mDisplay->SetSprite(nullptr);
    mDisplay->GetObject().SetActive(false);
}

void ImagePresenter::CreateDisplayImage() {
    if (!mDisplay) {
        SceneObject& object = SceneObject::Create("DisplayImage", &GetObject());
        object.SetActive(false);
        object.SetSiblingIndex(0);  // below the signs that lie on the picture
        StretchOverParent(object.GetRect(), 1);
        mDisplay = &object.Add<Image>();
    }
    TakeLookOfPlaceholder();
}

void ImagePresenter::TakeLookOfPlaceholder() {
    const auto* placeholder = GetObject().Get<Image>();
    mDisplay->SetPreservingAspect(preserveAspect && !(placeholder && placeholder->IsCropped()));
    if (!placeholder) return;
    mDisplay->SetCropped(placeholder->IsCropped());
    mDisplay->SetRadius(placeholder->GetRadius());
    mDisplay->SetGrey(placeholder->IsGrey());
    mDisplay->SetHit(placeholder->IsHit());
}

void ImagePresenter::CreateLoader() {
    if (!loaderTemplate) return;
    if (!mLoader) mLoader = &SceneObject::Copy(loaderTemplate, &GetObject());
    StretchOverParent(mLoader->GetRect(), 0.3f);
    ShowLoader(true);
}

// The presenter stops its request before it goes, so the actions never outlive it.
void ImagePresenter::Request(const std::string& url, float fade) {
    StopRequest();
    mRequestedUrl = url;
    mDisplay->SetColor(white);
    mRequestedSize = PictureFetch::GetShownSize(GetRect());
    mRequest = &Pictora::get().load(url).into(*mDisplay).setFadeTime(fade);
    mRequest->withStartAction([this] { mRequestedSize = PictureFetch::GetShownSize(GetRect()); });
    mRequest->withTextureLoadedAction([this, url] { OnTextureLoaded(url); });
    mRequest->withLoadedAction([this] { OnLoaded(); });
    mRequest->withErrorAction([this, url](const std::string& message) { OnFailed(url, message); });
    if (LazyLoader::Instance) {
        LazyLoader::Instance->Add({mRequest, GetPriority()});
    } else {
        mRequest->start();
    }
}

// What stands outside lists comes first, then the rows in their order.
int ImagePresenter::GetPriority() const {
    const IndexPath path = GetIndexPath(imageField.listDepth);
    return (path.empty() ? 0 : path.back()) + 1000 * imageField.listDepth;
}

void ImagePresenter::ShowLoader(bool isShown) {
    if (mLoader) mLoader->SetActive(isShown);
}

void ImagePresenter::OnTextureLoaded(const std::string& url) {
    mLoadedUrl = url;
    std::erase_if(shownPictures, [](const auto& entry) { return entry.second.sprite.expired(); });
    shownPictures[url] = {mDisplay->GetSprite(), mRequestedSize};
    mDisplay->GetObject().SetActive(true);
    ShowLoader(false);
}

void ImagePresenter::OnFailed(const std::string& url, const std::string& message) {
    ShowLoader(false);
    if (message == Pictora::stoppedMessage || url == mLoadedUrl) return;
    if (!mLoadedUrl.empty()) return Request(mLoadedUrl, 0);  // which can be as sharp as it has pixels
    const auto image = GetPropertyValue<DynamicImage>();
    const std::string standIn = url == image.url ? FindCachedAlternative(image) : "";
    if (!standIn.empty()) return Request(standIn, fadeTime);
    OnError();
    CallLater("TryAgain", mRetryTime);
    mRetryTime *= 2;
}
