#include "api/account/SignInRequests.h"

#include "api/engine/SSOLoginConfig.h"
#include "base/Unicode.h"

namespace SignInRequests {

void Send(const ErrorMessage& errorCallback, const std::function<void(APIRequest&)>& build) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.priority = 1;
        request.hasSecret = true;
        build(request);
    });
}

void SetServer(APIRequest& request, const std::string& ssoId, const std::string& testServer) {
    const std::string server = SSOLoginConfig::Get().GetOverrideUrl(ssoId, testServer);
    if (!Unicode::Trim(server).empty()) request.APIBASE = server;
}

void SignIn(const AccountHandler::AccountCallback& callback, const ErrorMessage& errorCallback,
            const std::string& path, const std::string& body) {
    SignIn(callback, errorCallback, [&](APIRequest& request) {
        request.path = path;
        request.body = body;
    });
}

void SignIn(const AccountHandler::AccountCallback& callback, const ErrorMessage& errorCallback,
            const std::function<void(APIRequest&)>& build) {
    Send(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::LOGIN;
        request.apiCallback = TakeAccount(callback, errorCallback);
        build(request);
    });
}

ApiCallback TakeAccount(const AccountHandler::AccountCallback& callback, const ErrorMessage& errorCallback,
                        bool isRegistration) {
    return [=](const std::string& answer) {
        AccountHandler::SetApiAccount(callback, errorCallback, answer, isRegistration);
    };
}

}  // namespace SignInRequests
