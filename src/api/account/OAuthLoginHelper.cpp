#include "api/account/OAuthLoginHelper.h"

#include "api/account/Members.h"
#include "api/account/SignInRequests.h"
#include "api/account/WebSignIn.h"
#include "api/engine/APIRequestHandler.h"
#include "api/engine/ServiceSettings.h"
#include "base/Crypto.h"
#include "device/Application.h"

std::function<void(const std::string&, ErrorMessage)> OAuthLoginHelper::openWebViewForAppleLogin;

namespace {

WebSignIn appleSignIn;
std::string state;  // names this sign-in to Apple and to the server

std::string GenerateState() {
    std::uint64_t number = 0;
    for (const unsigned char byte : Crypto::GetRandomBytes(sizeof number)) number = number << 8 | byte;
    return "state_" + std::to_string(number);
}

// The relay takes the rest of its address as it stands, so nothing is escaped.
std::string MakeAddress() {
    const ServiceSettings& settings = ServiceSettings::Get();
    return settings.appleRelayAddress + "?url=" + settings.appleAddress +
           "?client_id=" + settings.appleServiceId + "&redirect_uri=" + APIRequestHandler::REALAPIBASE() +
           APIRequestHandler::OAUTH + "apple/redirect" +
           "&response_type=code&response_mode=query&state=" + state;
}

void OnFocus(bool hasFocus) {
    if (!hasFocus || OAuthLoginHelper::isPageOpen) return;
    Application::EventFocus().Remove(OnFocus);
    OAuthLoginHelper::SendRequestApple();
}

}  // namespace

void OAuthLoginHelper::LoginStandaloneApple(AccountHandler::AccountCallback callback,
                                            ErrorMessage errorCallback) {
    if (!openWebViewForAppleLogin) return errorCallback("There is no web view", Model::ErrorCode::Exception);
    state = GenerateState();
    appleSignIn.Start(std::move(callback), errorCallback);
    Application::EventFocus().Remove(OnFocus);
    Application::EventFocus().Add(OnFocus);
    openWebViewForAppleLogin(MakeAddress(), errorCallback);
}

void OAuthLoginHelper::SendRequestApple() {
    if (!appleSignIn.IsUnderWay()) return;
    SignInRequests::Send([](const std::string& message,
                            Model::ErrorCode code) { appleSignIn.Fail(message, code, SendRequestApple); },
                         [](APIRequest& request) {
                             request.type = RequestType::LOGIN;
                             request.path = "apple/standalone";
                             request.body = Members()("state", state).ToText();
                             request.apiCallback = [](const std::string& answer) {
                                 if (!appleSignIn.IsUnderWay()) return;
                                 const auto [callback, errorCallback] = appleSignIn.Finish();
                                 AccountHandler::SetApiAccount(callback, errorCallback, answer);
                             };
                         });
}
