#pragma once

#include "data_model/users/User.h"
#include "screens/models/users/Profile.h"
#include "screens/models/users/UserBase.h"

// People as screens show them; without a user, the guest.
namespace Query {

std::shared_ptr<ScreenModel::UserBase> GetUser(const Record<Model::User>& user);
std::shared_ptr<ScreenModel::Profile> CreateProfileFromUser(const Record<Model::User>& user);

std::string GetMonogram(std::string_view name);  // up to three initials

}  // namespace Query
