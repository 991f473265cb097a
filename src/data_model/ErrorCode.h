#pragma once

#include <functional>
#include <string>

namespace Model {

// What kind of failure every error callback hears of.
enum class ErrorCode {
    OfflineLoadingFailed = -1,
    UserCanceled = 304,
    BadRequest = 400,
    Unauthorized = 401,
    NoInternetError = 404,  // no connection, and the status 404
    Exception = 405,        // all that has no code of its own
    ConflictError = 409,
    InvalidData = 422,
    TooManyRequests = 429,
    ServerError = 500,
};

std::string GetName(ErrorCode code);  // for logs

}  // namespace Model

using ErrorMessage = std::function<void(const std::string& message, Model::ErrorCode code)>;
