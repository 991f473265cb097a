/*
 * Turns an error code into the name of its enumerator, or into its number as text when it has
 * none.
 */
#include "data_model/ErrorCode.h"

std::string Model::GetName(ErrorCode code) {
    // There is no default label, so compilers can warn when a new enumerator has no case here.
    switch (code) {
        case ErrorCode::OfflineLoadingFailed:
            return "OfflineLoadingFailed";
        case ErrorCode::UserCanceled:
            return "UserCanceled";
        case ErrorCode::BadRequest:
            return "BadRequest";
        case ErrorCode::Unauthorized:
            return "Unauthorized";
        case ErrorCode::NoInternetError:
            return "NoInternetError";
        case ErrorCode::Exception:
            return "Exception";
        case ErrorCode::ConflictError:
            return "ConflictError";
        case ErrorCode::InvalidData:
            return "InvalidData";
        case ErrorCode::TooManyRequests:
            return "TooManyRequests";
        case ErrorCode::ServerError:
            return "ServerError";
    }
    // Reached by a value cast from a number that the enumeration doesn't list: 503 gives "503".
    return std::to_string(static_cast<int>(code));
}
