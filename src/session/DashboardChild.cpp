/*
 * Resolves the dashboard's user from the current choice, trying the active user, then the given
 * id, then the account's children; the answer is null only when none of these yields anybody.
 */
#include "session/DashboardChild.h"

#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "session/Users.h"

Record<Model::User> DashboardChild::GetTarget() {
    return Query::GetDashboardTargetUserByParam(current ? current->GetId() : "");
}

Record<Model::User> Query::GetDashboardTargetUserByParam(const std::string& targetUserId) {
    const auto active = Users::GetActive();
    if (!active || Users::AsChild(active)) return active;
    if (!targetUserId.empty()) {
        // An id that finds no user falls through to the first child.
        if (auto named = LocalData::userProvider().GetUser(targetUserId)) return named;
    }
    const auto children = Users::GetChildren();
    return children.empty() ? nullptr : children.front();
}
