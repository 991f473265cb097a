#pragma once

#include "data_model/users/User.h"

// Whose reading the dashboard, and the screens behind it, show.
namespace DashboardChild {

inline Record<Model::User> current;  // as a grown-up has chosen; none until then

// An active child only ever sees its own. A grown-up sees the chosen one, or else the first.
Record<Model::User> GetTarget();

}  // namespace DashboardChild

namespace Query {

Record<Model::User> GetDashboardTargetUserByParam(const std::string& targetUserId);

}  // namespace Query
