#pragma once

#include "api/engine/APIRequest.h"

// Speaks with a content-management system that stands in for the REST service.
namespace WordPressApi {

// What is sent for a request; both throw when the system has no such call.
HttpRequest MakeRequest(const APIRequest& request);      // to the system's own part
HttpRequest MakeRequestUniq(const APIRequest& request);  // to the part that was made for this program

// An answer in the form of the REST service.
std::string Normalise(std::string answer);

}  // namespace WordPressApi
