#include "api/account/ClasseraLoginHelper.h"

#include "api/account/SignInRequests.h"
#include "api/account/WebSignIn.h"
#include "api/engine/APIRequestHandler.h"
#include "base/Unicode.h"
#include "net/HttpAddress.h"

std::function<void(const std::string&, ErrorMessage)> ClasseraLoginHelper::openWebViewForClasseraLogin;
std::function<void(const std::string&, AccountHandler::AccountCallback, ErrorMessage)>
    ClasseraLoginHelper::activeAppWithDeeplink;

namespace {

using Model::ErrorCode;

WebSignIn schoolSignIn;

void Fail(const std::string& token, const std::string& message, ErrorCode code) {
    schoolSignIn.Fail(message, code, [token] { ClasseraLoginHelper::SendClasseraRequest(token); });
}

void Open(const std::string& token, const std::string& link) {
    if (Unicode::Trim(link).empty())
        return Fail(token, "apiResponseBody was null or empty", ErrorCode::BadRequest);
    if (!schoolSignIn.IsUnderWay()) return;
    const auto [callback, errorCallback] = schoolSignIn.Finish();
    if (ClasseraLoginHelper::activeAppWithDeeplink) {
        ClasseraLoginHelper::activeAppWithDeeplink(link, callback, errorCallback);
    } else {
        errorCallback("Nobody opens activation links", ErrorCode::Exception);
    }
}

}  // namespace

void ClasseraLoginHelper::LoginWithClassera(const std::string& loginPage,
                                            AccountHandler::AccountCallback callback,
                                            ErrorMessage errorCallback) {
    if (!openWebViewForClasseraLogin) return errorCallback("There is no web view", ErrorCode::Exception);
    schoolSignIn.Start(std::move(callback), errorCallback);
    openWebViewForClasseraLogin(loginPage, errorCallback);
}

void ClasseraLoginHelper::SendClasseraRequest(const std::string& token) {
    if (Unicode::Trim(token).empty()) return Fail(token, "Token was null or empty", ErrorCode::BadRequest);
    SignInRequests::Send([token](const std::string& message, ErrorCode code) { Fail(token, message, code); },
                         [&](APIRequest& request) {
                             request.MIDDLE = APIRequestHandler::OAUTH;
                             request.path = "sso/app/login/classera";
                             request.query = "token=" + HttpAddress::Escape(token);
                             request.isRedirectUrlCatch = true;
                             request.apiCallback = [token](const std::string& link) { Open(token, link); };
                         });
}
