/*
 * Fetches one picture and serves it to the presenters that want it. A presenter stands in the
 * target list until it leaves, and in the waiting list until it is handed the picture. The fetch
 * listeners just record the sprite or the failure; showing it is left to ApplyLoadedTextures.
 */
#include "screens/framework/pictures/ImageStackItem.h"

#include "draw/Sprite.h"
#include "screens/framework/pictures/ImageStackPresenter.h"
#include "screens/framework/pictures/PictureCache.h"
#include "screens/framework/pictures/PictureFetch.h"

ImageStackItem::ImageStackItem(std::string url) : mUrl(std::move(url)) {}

ImageStackItem::~ImageStackItem() = default;

void ImageStackItem::AddTargetImage(ImageStackPresenter& presenter) {
    // KeepNearest calls this again at each choice; without the early return a served presenter
    // would wait anew.
    if (presenter.imageStackItem == this) return;
    if (presenter.imageStackItem) presenter.imageStackItem->RemoveTargetImage(presenter);
    presenter.imageStackItem = this;
    mTargets.push_back(&presenter);
    mWaiting.push_back(&presenter);
}

void ImageStackItem::RemoveTargetImage(ImageStackPresenter& presenter) {
    std::erase(mTargets, &presenter);
    std::erase(mWaiting, &presenter);
    presenter.imageStackItem = nullptr;
    presenter.Show(nullptr);
}

bool ImageStackItem::Load() {
    // A failure blocks further loads until AllowRetry.
    if (mFetch || mSprite || mHasFailed) return false;
    Vec2 largest;
    for (const auto& target : mTargets) {
        const Vec2 size = target ? PictureFetch::GetShownSize(target->GetRect()) : Vec2();
        // Width and height are taken separately: targets of 100 by 300 and 200 by 150 ask for 200
        // by 300.
        largest = {std::max(largest.x, size.x), std::max(largest.y, size.y)};
    }
    const auto onLoaded = [this](std::shared_ptr<Texture> texture) {
        mSprite = Sprite::Create(std::move(texture));
        mFetch = nullptr;
    };
    const auto onError = [this](const std::string&) {
        mHasFailed = true;
        mFetch = nullptr;
    };
    mFetch =
        std::make_unique<PictureFetch>(PictureCache("imageStack"), mUrl, largest,
                                       PictureFetch::Listeners{.onLoaded = onLoaded, .onError = onError});
    mFetch->Start();
    return true;
}

void ImageStackItem::UnLoad() {
    mFetch = nullptr;
    mSprite = nullptr;
    // Goes over a copy, because RemoveTargetImage erases from mTargets.
    for (const auto& target : std::vector(mTargets)) {
        if (target) RemoveTargetImage(*target);
    }
}

void ImageStackItem::ApplyLoadedTextures() {
    if (!mSprite) return;
    // Emptied before showing, so each presenter is served once; one that joins later waits for the
    // next hand-out.
    for (const auto& target : std::exchange(mWaiting, {})) {
        if (target) target->Show(mSprite);
    }
}
