/*
 * Runs actions within two limits, the number started in a frame and the depth of actions nested in
 * one another, and drops those beyond either with a single warning.
 */
#include "book_runtime/player/ActionBudget.h"

#include "base/Clock.h"
#include "base/Guard.h"
#include "base/Logging.h"

namespace {

constexpr int mostInAFrame = 5000;
constexpr int deepestChain = 200;

}  // namespace

void ActionBudget::Run(const std::function<void()>& aAction) {
    if (std::exchange(mFrame, Clock::GetFrame()) != Clock::GetFrame()) mCount = 0;
    if (mCount >= mostInAFrame || mDepth >= deepestChain) {
        if (!std::exchange(mIsLogged, true))
            LogWarning("A page sets off too many actions; some are left out");
        return;
    }
    ++mCount;
    ++mDepth;
    RunGuarded("layer action", aAction);
    --mDepth;
}
