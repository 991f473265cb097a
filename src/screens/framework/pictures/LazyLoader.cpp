#include "screens/framework/pictures/LazyLoader.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/pictures/Pictora.h"

REGISTER_COMPONENT(LazyLoader);

Ref<LazyLoader> LazyLoader::Instance;

void LazyLoader::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
}

void LazyLoader::Remove(const Pictora& request) {
    std::erase_if(mQueue, [&](const LazyLoadItem& item) { return item.pictora == &request; });
}

void LazyLoader::SortQueue() { std::ranges::stable_sort(mQueue, {}, &LazyLoadItem::priority); }

void LazyLoader::StartLazyLoad(int count) {
    if (!Instance) return;
    Instance->StopRoutines();
    Instance->mFirstCount = count;
    Instance->SortQueue();
    // A run that was due from the polling before would keep the first one from starting anything.
    Instance->mIsRunDue = false;
    NextLazyLoad(true);
}

void LazyLoader::ResetLazyLoad() {
    if (!Instance) return;
    for (const LazyLoadItem& item : std::exchange(Instance->mQueue, {})) {
        if (item.pictora) item.pictora->Stop();
    }
}

void LazyLoader::NextLazyLoad(bool isFirst) {
    if (Instance && Instance->IsRunning()) Instance->StartRoutine(Instance->Run(isFirst));
}

void LazyLoader::OnFrame() {
    if (std::exchange(mIsRunDue, false)) NextLazyLoad(false);
}

Routine LazyLoader::Run(bool isFirst) {
    co_await NextFrame();
    if (mIsRunDue) co_return;
    for (int left = isFirst ? mFirstCount : 1; left > 0 && !mQueue.empty();) {
        const Ref<Pictora> request = mQueue.front().pictora;
        mQueue.pop_front();
        if (request) {
            request->start();
            --left;
        }
        co_await NextFrame();
    }
    mIsRunDue = true;
}
