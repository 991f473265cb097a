#pragma once

#include "api/engine/AccountHandler.h"

// A sign-in that begins on a page in the web view and ends with a call of the server. The server may hear of
// the page later than the program, so a failed call is made again: up to six times, within two minutes.
class WebSignIn {
public:
    using AccountCallback = AccountHandler::AccountCallback;

    // Takes the place of the one under way.
    void Start(AccountCallback callback, ErrorMessage errorCallback);
    bool IsUnderWay() const { return static_cast<bool>(mCallback); }

    // Ends it and gives its callbacks.
    std::pair<AccountCallback, ErrorMessage> Finish();
    // Runs `repeat`, or ends the sign-in with the error. Does neither when none is under way.
    void Fail(const std::string& message, Model::ErrorCode code, const std::function<void()>& repeat);

private:
    AccountCallback mCallback;
    ErrorMessage mErrorCallback;
    int mRepeats = 0;
    double mStartedAt = 0;
};
