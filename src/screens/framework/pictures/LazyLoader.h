#pragma once

#include <deque>

#include "scene/Component.h"

class Pictora;

struct LazyLoadItem {
    Ref<Pictora> pictora;  // prepared, not yet started
    int priority = 100;    // lower starts earlier
};

// Starts picture requests a few at a time, so that downloading and decoding are spread over frames. Without
// an instance the static functions do nothing.
class LazyLoader : public Component {
public:
    static Ref<LazyLoader> Instance;

    void Add(LazyLoadItem item) { mQueue.push_back(std::move(item)); }
    void Remove(const Pictora& request);
    void SortQueue();

    // After a screen has loaded: starts the first `count` requests, one a frame, and from then on one every
    // few frames.
    static void StartLazyLoad(int count);
    // Stops the requests that still wait.
    static void ResetLazyLoad();
    // One more run, unless one is due anyway.
    static void NextLazyLoad(bool isFirst);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Routine Run(bool isFirst);

    std::deque<LazyLoadItem> mQueue;
    int mFirstCount = 0;
    bool mIsRunDue = false;
};
