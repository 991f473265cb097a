/*
 * Decides which remote pictures of a long list are held, loaded and shown. Presenters register in
 * a list outside the component, so they can do so with no instance present. Every sixth frame the
 * stack sorts them by distance, rebuilds its items from the nearest and starts loads from the
 * front. On a separate half-second beat it hands finished pictures to the presenters that wait for
 * them.
 */
#include "screens/framework/pictures/ImageStack.h"

#include "base/Clock.h"
#include "device/Device.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/pictures/ImageStackItem.h"
#include "screens/framework/pictures/ImageStackPresenter.h"
#include "ui/Canvas.h"
#include "ui/RectTransform.h"

namespace {

constexpr int framesBetweenChoices = 6;
constexpr double secondsBetweenBatches = 0.5;
constexpr int smallestBatch = 10;  // unless nothing more is coming

// Plain pointers that own nothing: a presenter has to take itself out before it goes, which
// ImageStackPresenter does when disabled.
std::vector<ImageStackPresenter*> presenters;

std::shared_ptr<ImageStackItem> Find(const std::vector<std::shared_ptr<ImageStackItem>>& items,
                                     const std::string& url) {
    const auto item = std::ranges::find(items, url, &ImageStackItem::GetUrl);
    return item == items.end() ? nullptr : *item;
}

}  // namespace

REGISTER_COMPONENT(ImageStack);

Ref<ImageStack> ImageStack::Instance;

ImageStack::~ImageStack() = default;

void ImageStack::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("maxThreadCount", maxThreadCount)("maxStackItem", maxStackItem);
}

std::optional<Vec2> ImageStack::GetCenter() {
    if (!Instance) return {};
    if (!Instance->GetObject().GetAbove<Canvas>()) return Device::Get().screenSize / 2;
    return Instance->GetRect().GetScreenRect().Center();
}

void ImageStack::AddPresenter(ImageStackPresenter& presenter) {
    if (std::ranges::find(presenters, &presenter) == presenters.end()) presenters.push_back(&presenter);
}

void ImageStack::RemovePresenter(ImageStackPresenter& presenter) { std::erase(presenters, &presenter); }

void ImageStack::Load(const std::string& url, ImageStackPresenter& presenter) {
    if (!Instance) return;
    const auto item = Instance->FindOrCreate(url);
    // Taken out first, so that a known item moves to the front instead of standing there twice.
    // The place lasts until KeepNearest next sorts by distance.
    std::erase(Instance->mItems, item);
    Instance->mItems.insert(Instance->mItems.begin(), item);
    item->AddTargetImage(presenter);
}

void ImageStack::OnCreate() {
    if (Instance) return Destroy();
    Instance = this;
}

void ImageStack::OnFrame() {
    if (++mFrameCount % framesBetweenChoices == 0) {
        KeepNearest();
        StartLoads();
    }
    if (Clock::GetRealTime() - mLastHandOut >= secondsBetweenBatches) {
        mLastHandOut = Clock::GetRealTime();
        HandOut();
    }
}

void ImageStack::OnDestroy() { mItems.clear(); }

std::shared_ptr<ImageStackItem> ImageStack::FindOrCreate(const std::string& url) const {
    const auto item = Find(mItems, url);
    return item ? item : std::make_shared<ImageStackItem>(url);
}

void ImageStack::KeepNearest() {
    auto nearest = presenters;
    // Stable, so presenters at equal distance, such as those not measured yet, keep the order in
    // which they registered.
    std::ranges::stable_sort(nearest, {}, &ImageStackPresenter::GetDistance);
    Items kept;
    for (ImageStackPresenter* presenter : nearest) {
        const std::string& url = presenter->GetUrl();
        if (url.empty()) continue;
        auto item = Find(kept, url);
        // A full stack takes no new address, but a presenter whose picture is already kept still
        // joins it. With a limit of 40, the 41st different address gets no item.
        if (!item && std::ssize(kept) < maxStackItem) item = kept.emplace_back(FindOrCreate(url));
        if (item) item->AddTargetImage(*presenter);
    }
    // Runs after presenters have moved to their kept items, so UnLoad blanks just those still tied
    // to a dropped one.
    for (const auto& item : std::exchange(mItems, kept)) {
        if (std::ranges::find(kept, item) == kept.end()) item->UnLoad();
    }
}

void ImageStack::StartLoads() {
    auto loading = std::ranges::count_if(mItems, &ImageStackItem::IsLoading);
    for (const auto& item : mItems) {
        if (loading > maxThreadCount) break;
        if (item->Load()) ++loading;
    }
}

void ImageStack::HandOut() {
    int ready = 0;
    int coming = 0;
    for (const auto& item : mItems) {
        ready += item->GetLoadedTargetCount();
        coming += item->GetLoadingTargetCount();
    }
    // With 4 ready and 3 coming it waits for the next beat; 4 ready and none coming go out, and so
    // do 10 ready with more coming.
    if (coming > 0 && ready < smallestBatch) return;
    for (const auto& item : mItems) item->ApplyLoadedTextures();
}
