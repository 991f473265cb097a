#pragma once

#include <vector>

#include "scene/Component.h"

class Pictora;

struct LazyLoadItem {
    Ref<Pictora> pictora;  // prepared, not yet started
    int priority = 100;    // lower starts earlier
};

// Starts picture requests a few at a time, so that downloading and decoding are spread over frames: those on
// the screen by their priority, then the others by their distance from it. Without an instance the static
// functions do nothing.
class LazyLoader : public Component {
public:
    static Ref<LazyLoader> Instance;

    void Add(LazyLoadItem item) { mQueue.push_back(std::move(item)); }
    void Remove(const Pictora& request);

    static bool HasWaitingRequests() { return Instance && !Instance->mQueue.empty(); }
    // After a screen has loaded: from now on up to `count` requests start in a frame.
    static void StartLazyLoad(int count);
    // Stops the requests that still wait.
    static void ResetLazyLoad();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    int CountAllowedStarts();
    void SortQueue();

    std::vector<LazyLoadItem> mQueue;
    std::vector<Ref<Pictora>> mLoading;
    int mStartsPerFrame = 0;
    int mFramesWaited = 0;
};
