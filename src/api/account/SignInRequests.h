#pragma once

#include "api/endpoints/Requests.h"
#include "api/engine/AccountHandler.h"

// What the calls have in common that concern accounts: they overtake all others, and what they send is
// secret.
namespace SignInRequests {

void Send(const ErrorMessage& errorCallback, const std::function<void(APIRequest&)>& build);

// Calls a test server where there is one.
void SetServer(APIRequest& request, const std::string& ssoId, const std::string& testServer);

// Signs in by `path` with `body`, and hands on who that is.
void SignIn(const AccountHandler::AccountCallback& callback, const ErrorMessage& errorCallback,
            const std::string& path, const std::string& body);

void SignIn(const AccountHandler::AccountCallback& callback, const ErrorMessage& errorCallback,
            const std::function<void(APIRequest&)>& build);

// Takes an account out of an answer.
ApiCallback TakeAccount(const AccountHandler::AccountCallback& callback, const ErrorMessage& errorCallback,
                        bool isRegistration = false);

}  // namespace SignInRequests
