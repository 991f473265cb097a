/*
 * Turns a function that fills in a request into a call handed to APIRequestHandler.
 */
#include "api/endpoints/Requests.h"

#include "api/engine/APIRequestHandler.h"

namespace {

void Send(const ErrorMessage& errorCallback, const std::function<void(APIRequest&)>& build, bool isAtOnce) {
    APIRequest request;
    // An empty callback must not replace the one a new request already has, since the catch below
    // calls it unchecked.
    if (errorCallback) request.errorCallback = errorCallback;
    try {
        // Runs before Send returns, so `build` may capture by reference; callbacks it stores in
        // the request must copy.
        build(request);
    } catch (const std::exception& error) {
        return request.errorCallback(std::string(error.what()) + " ", Model::ErrorCode::Exception);
    }
    APIRequestHandler::SendApiCall(std::move(request), isAtOnce);
}

}  // namespace

void Requests::Send(const ErrorMessage& errorCallback, const std::function<void(APIRequest&)>& build) {
    ::Send(errorCallback, build, false);
}

void Requests::SendAtOnce(const ErrorMessage& errorCallback, const std::function<void(APIRequest&)>& build) {
    ::Send(errorCallback, build, true);
}

ApiCallback Requests::IgnoringAnswer(std::function<void()> callback) {
    return [callback = std::move(callback)](const std::string&) {
        if (callback) callback();
    };
}
