#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Ref.h"

class ImageStackPresenter;
class PictureFetch;
struct Sprite;

// One picture of the image stack, and the presenters that show it.
class ImageStackItem : public Subscriber {
public:
    explicit ImageStackItem(std::string url);
    ~ImageStackItem() override;

    const std::string& GetUrl() const { return mUrl; }
    bool IsLoading() const { return mFetch != nullptr; }

    void AddTargetImage(ImageStackPresenter& presenter);
    void RemoveTargetImage(ImageStackPresenter& presenter);

    bool Load();  // false when it is loading, has loaded or has failed
    void AllowRetry() { mHasFailed = false; }
    void UnLoad();
    void ApplyLoadedTextures();

    // Of the presenters that wait for this picture.
    int GetLoadedTargetCount() const { return mSprite ? int(mWaiting.size()) : 0; }
    int GetLoadingTargetCount() const { return IsLoading() ? int(mWaiting.size()) : 0; }

private:
    const std::string mUrl;
    std::unique_ptr<PictureFetch> mFetch;
    std::shared_ptr<Sprite> mSprite;
    bool mHasFailed = false;
    std::vector<Ref<ImageStackPresenter>> mTargets;
    std::vector<Ref<ImageStackPresenter>> mWaiting;
};
