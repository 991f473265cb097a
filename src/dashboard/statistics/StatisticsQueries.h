#pragma once

#include "data_model/users/User.h"
#include "screens/models/dashboard/DashboardStatistics.h"

namespace Query {

// What the device has counted, and the server's figures if they have arrived.
std::shared_ptr<ScreenModel::DashboardStatistics> GetUserDashboardStatistics(
    const Record<Model::User>& target);

}  // namespace Query
