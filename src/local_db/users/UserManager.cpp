#include "local_db/users/UserManager.h"

#include "base/Clock.h"
#include "base/Logging.h"
#include "device/Application.h"
#include "local_db/DatabaseTables.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(UserManager);

void UserManager::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("intervalBase", mIntervalBase);
}

void UserManager::OnCreate() { Application::EventFocus().Add(this, &UserManager::OnFocus); }

void UserManager::OnFrame() {
    if (!mInFocus || mRefreshing || !DatabaseTables::userProvider().GetActiveUser()) return;
    if (Clock::GetRealTime() > mLastBase + mIntervalBase) Refresh();
}

void UserManager::Refresh() {
    mRefreshing = true;
    const auto onRefreshed = [this, life = GetLife()](TableState) {
        if (!life.IsAlive()) return;
        mLastBase = Clock::GetRealTime();
        mRefreshing = false;
    };
    DatabaseTables::Get().mUserTable.RefreshTable(onRefreshed, true);
    LogInfo("[USERMANAGER REFRESH] Base");
}
