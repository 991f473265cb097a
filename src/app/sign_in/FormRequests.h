#pragma once

#include "data_model/providers/IUserProvider.h"
#include "screens/framework/submission/IProcess.h"
#include "ui_kit/forms/ServerError.h"

// What the requests of the account forms have in common.
namespace FormRequests {

bool HasAll(const QueryParams& params, std::initializer_list<std::string_view> names);

// "countryCode" and "mobileNumber" as one number. The first may read "+44", "GB +44" or "+44 United Kingdom".
std::string GetFullNumber(const QueryParams& params);

std::optional<Model::ErrorCode> ToErrorCode(IUserProvider::Code code);

// A callback for the user provider that ends the request with one of the two codes.
inline auto ReportTo(std::shared_ptr<IProcess> request, EProcessResponseCode success,
                     EProcessResponseCode failure) {
    return [=]<class State>(State state, IUserProvider::Code code) {
        state == State::Error ? request->Report(failure, ToErrorCode(code)) : request->Report(success);
    };
}

// Reports a fault that was found before anything was sent, and returns the request.
template <class Request>
std::shared_ptr<Request> Refuse(std::shared_ptr<Request> request, EProcessResponseCode code,
                                std::optional<Model::ErrorCode> serverCode = std::nullopt) {
    request->Report(code, serverCode);
    return request;
}

void ShowError(std::string_view textId, ServerError::ErrorType slot);
void OpenIfSignedIn(std::string_view screen);
// Asks for the code that was texted. The screen that it is opened from says what the code is for.
void OpenCodeScreen(const std::string& openedFrom, const std::string& mobileNumber,
                    const std::string& mobileToken = "");

}  // namespace FormRequests
