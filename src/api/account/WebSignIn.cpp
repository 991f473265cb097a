/*
 * Holds the callbacks of one sign-in from Start to Finish, and lets Fail repeat the call until the
 * count or the time is used up.
 */
#include "api/account/WebSignIn.h"

#include "base/Clock.h"

namespace {

constexpr int mostRepeats = 6;
constexpr double patience = 120;  // seconds

}  // namespace

void WebSignIn::Start(AccountCallback callback, ErrorMessage errorCallback) {
    mCallback = std::move(callback);
    mErrorCallback = std::move(errorCallback);
    mRepeats = 0;
    mStartedAt = Clock::GetRealTime();
}

std::pair<WebSignIn::AccountCallback, ErrorMessage> WebSignIn::Finish() {
    // Leaves both empty, so IsUnderWay turns false.
    return {std::exchange(mCallback, {}), std::exchange(mErrorCallback, {})};
}

void WebSignIn::Fail(const std::string& message, Model::ErrorCode code, const std::function<void()>& repeat) {
    if (!IsUnderWay()) return;
    if (mRepeats < mostRepeats && Clock::GetRealTime() - mStartedAt <= patience) {
        ++mRepeats;
        return repeat();
    }
    // Ended before the error is told, so that the callback may start a new sign-in.
    const ErrorMessage errorCallback = Finish().second;
    if (errorCallback) errorCallback(message, code);
}
