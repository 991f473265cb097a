#pragma once

#include <cstdint>
#include <functional>

// Actions set off further actions, and a few layers that all name each other make more work than a lifetime
// holds. A page gets far more of them in a frame than any honest book needs; the rest is left out.
class ActionBudget {
public:
    void Run(const std::function<void()>& aAction);

private:
    std::int64_t mFrame = -1;
    int mCount = 0;  // in that frame
    int mDepth = 0;
    bool mIsLogged = false;
};
