/*
 * Declares the request for a user's dashboard numbers and the text that errorCallback gets when
 * there is no user.
 */
#pragma once

#include "data_model/ErrorCode.h"
#include "data_model/children/DashboardStat.h"
#include "data_model/users/User.h"

namespace StatEndpoint {

constexpr const char* INVALID_USER = "InvalidUser";

void GetStat(const Record<Model::User>& user,
             const std::function<void(Record<Model::DashboardStat>)>& callback,
             const ErrorMessage& errorCallback);

}  // namespace StatEndpoint
