#pragma once

#include "scene/Component.h"

// Fetches the account anew from time to time while somebody uses the program.
class UserManager : public Component {
public:
    void Describe(Fields& fields) override;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnFocus(bool isFocused) { mInFocus = isFocused; }
    void Refresh();

    float mIntervalBase = 180;  // seconds between two refreshes
    double mLastBase = 0;       // when the last one ended, in real time
    bool mRefreshing = false;
    bool mInFocus = true;
};
