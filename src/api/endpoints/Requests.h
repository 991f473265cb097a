#pragma once

#include "api/engine/APIRequest.h"

namespace Requests {

// Sends what `build` makes of a new request. When that fails nothing is sent, and `errorCallback` hears why.
// Without an `errorCallback` errors are only logged.
void Send(const ErrorMessage& errorCallback, const std::function<void(APIRequest&)>& build);
void SendAtOnce(const ErrorMessage& errorCallback, const std::function<void(APIRequest&)>& build);

// For calls whose answer says nothing but that they succeeded. `callback` may be left out.
ApiCallback IgnoringAnswer(std::function<void()> callback);

}  // namespace Requests
