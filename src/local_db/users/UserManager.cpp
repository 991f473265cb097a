/*
 * While the app is in focus and a user is active, refreshes the user table once mIntervalBase
 * seconds have passed since the last refresh ended; OnFrame starts it, and the callback in Refresh
 * clears the way for the next.
 */
#include "local_db/users/UserManager.h"

#include "base/Clock.h"
#include "base/Logging.h"
#include "data_model/providers/IDatabaseRemote.h"
#include "data_model/providers/IUserProvider.h"
#include "device/Application.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(UserManager);

void UserManager::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("intervalBase", mIntervalBase);
}

void UserManager::OnCreate() { Application::EventFocus().Add(this, &UserManager::OnFocus); }

void UserManager::OnFrame() {
    if (!mInFocus || mRefreshing || !LocalData::userProvider().GetActiveUser()) return;
    if (Clock::GetRealTime() > mLastBase + mIntervalBase) Refresh();
}

void UserManager::Refresh() {
    mRefreshing = true;
    // The table may answer after this component is gone, so life is tested before any member is
    // touched.
    const auto onRefreshed = [this, life = GetLife()](TableState) {
        if (!life.IsAlive()) return;
        mLastBase = Clock::GetRealTime();
        mRefreshing = false;
    };
    LocalData::userTable().RefreshTable(onRefreshed, true);
    LogInfo("[USERMANAGER REFRESH] Base");
}
