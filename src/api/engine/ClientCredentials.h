#pragma once

#include <string>

#include "data_model/DatabaseItem.h"

// What shows the server that a sign-in comes from this program.
namespace ClientCredentials {

std::string Get();  // as a JSON object
std::string AddTo(const std::string& signIn);
std::string MakeTokenRefresh(const Model::Text& refreshToken);

}  // namespace ClientCredentials
