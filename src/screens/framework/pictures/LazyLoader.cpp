/*
 * Feeds waiting picture requests to Pictora a few per frame. Each frame it drops requests that are
 * gone, works out how many may start, sorts the queue and moves that many to the loading list.
 * Nothing starts until StartLazyLoad raises the count per frame from zero.
 */
#include "screens/framework/pictures/LazyLoader.h"

#include "device/Device.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/pictures/Pictora.h"
#include "ui/Graphic.h"
#include "ui/RectTransform.h"

namespace {

constexpr int mostLoading = 12;
// Downloads that hang must not hold up the rest, some of which may be in the cache.
constexpr int mostFramesBetweenStarts = 3;

// The target itself is hidden until it has its picture, so its parent tells whether it will be seen.
float GetDistanceFromScreen(const Graphic* target) {
    const SceneObject* parent = target ? target->GetObject().GetParent() : nullptr;
    if (!parent || !parent->IsActiveInTree()) return std::numeric_limits<float>::max();
    const Rect rect = target->GetRect().GetScreenRect();
    const Vec2 screen = Device::Get().screenSize;
    // The largest gap on one axis, zero when the target touches the screen. On a screen 1000 wide,
    // a left edge at 1200 gives 200 and a right edge at -50 gives 50.
    return std::max({0.0f, -rect.Right(), -rect.Top(), rect.x - screen.x, rect.y - screen.y});
}

}  // namespace

REGISTER_COMPONENT(LazyLoader);

Ref<LazyLoader> LazyLoader::Instance;

void LazyLoader::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
}

void LazyLoader::Remove(const Pictora& request) {
    std::erase_if(mQueue, [&](const LazyLoadItem& item) { return item.pictora == &request; });
}

void LazyLoader::StartLazyLoad(int count) {
    if (Instance) Instance->mStartsPerFrame = count;
}

void LazyLoader::ResetLazyLoad() {
    if (!Instance) return;
    // The queue is emptied first, since Stop runs actions that may change it.
    for (const LazyLoadItem& item : std::exchange(Instance->mQueue, {})) {
        if (item.pictora) item.pictora->Stop();
    }
}

void LazyLoader::OnFrame() {
    std::erase_if(mQueue, [](const LazyLoadItem& item) { return !item.pictora; });
    int allowed = mQueue.empty() ? 0 : CountAllowedStarts();
    if (allowed > 0) SortQueue();
    for (; allowed > 0 && !mQueue.empty(); --allowed) {
        const Ref<Pictora> request = mLoading.emplace_back(mQueue.front().pictora);
        mQueue.erase(mQueue.begin());
        mFramesWaited = 0;
        // An earlier start in this loop runs actions that may have ended this request.
        if (request) request->start();
    }
}

int LazyLoader::CountAllowedStarts() {
    std::erase_if(mLoading, [](const Ref<Pictora>& request) { return !request || !request->IsLoading(); });
    const int least = ++mFramesWaited >= mostFramesBetweenStarts ? 1 : 0;
    // With 10 loading and 4 starts per frame, 2 may start. With 12 loading, none may for two
    // frames, then one on the third.
    return std::min(mStartsPerFrame, std::max(mostLoading - int(mLoading.size()), least));
}

void LazyLoader::SortQueue() {
    std::ranges::stable_sort(mQueue, {}, [](const LazyLoadItem& item) {
        // Targets on the screen all have distance 0, so priority decides among them; elsewhere it
        // just breaks ties. OnFrame has already removed empty entries, so the pointer can be
        // followed.
        return std::pair(GetDistanceFromScreen(item.pictora->GetTarget()), item.priority);
    });
}
