#include "api/account/AccountOTPEndpoint.h"

#include "api/account/Members.h"
#include "api/account/PasswordHash.h"
#include "api/account/SignInRequests.h"
#include "api/endpoints/Requests.h"
#include "api/engine/APIRequestHandler.h"
#include "api/engine/ClientCredentials.h"

namespace {

struct SentCode {
    std::optional<std::int64_t> code;
    Model::Text mobileToken;  // names a registration

    void Describe(Fields& f) { f("code", code)("mobileToken", mobileToken); }

    Model::Text GetCode() const { return code ? Model::Text(std::to_string(*code)) : std::nullopt; }
};

struct ConfirmedCode {
    std::int64_t mobileTokenPass = 0;
    void Describe(Fields& f) { f("mobileTokenPass", mobileTokenPass); }
};

void Post(const ErrorMessage& errorCallback, const std::string& area, const std::string& path,
          const std::string& body, const ApiCallback& callback) {
    SignInRequests::Send(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::POST;
        request.MIDDLE = area;
        request.path = path;
        request.body = body;
        request.apiCallback = callback;
    });
}

ApiCallback TakeCode(const IAccountOTPEndpoint::TextCallback& callback) {
    return [callback](const std::string& answer) {
        callback(Json::Read<SentCode>(answer).GetCode().value_or(""));
    };
}

// The server wants the credentials among the members of these bodies too.
std::string WithCredentials(const Members& members) {
    return Json::Join(members.ToText(), ClientCredentials::Get());
}

constexpr const char* signInArea = APIRequestHandler::OAUTH;
constexpr const char* usualArea = APIRequestHandler::MOBILE;

}  // namespace

void AccountOTPEndpoint::OTPLoginSendCode(TextCallback callback, ErrorMessage errorCallback,
                                          const std::string& mobileNumber) {
    Post(errorCallback, signInArea, "OTPLoginSendCode", Members()("mobileNumber", mobileNumber).ToText(),
         TakeCode(callback));
}

void AccountOTPEndpoint::OTPLoginValidateCode(AccountCallback callback, ErrorMessage errorCallback,
                                              const std::string& mobileNumber, const std::string& code) {
    SignInRequests::SignIn(callback, errorCallback, "OTPLoginValidateCode",
                           WithCredentials(Members()("mobileNumber", mobileNumber)("code", code)));
}

void AccountOTPEndpoint::OTPModSendCode(TextCallback callback, ErrorMessage errorCallback,
                                        const std::string& mobileNumber) {
    Post(errorCallback, signInArea, "OTPModSendCode", Members()("mobileNumber", mobileNumber).ToText(),
         TakeCode(callback));
}

void AccountOTPEndpoint::OTPModValidateCode(Callback callback, ErrorMessage errorCallback,
                                            const std::string& mobileNumber, const std::string& code) {
    Post(errorCallback, signInArea, "OTPModValidateCode",
         Members()("mobileNumber", mobileNumber)("code", code).ToText(), Requests::IgnoringAnswer(callback));
}

void AccountOTPEndpoint::OTPRegMe(RegistrationCallback callback, ErrorMessage errorCallback,
                                  const Model::User& user, const Model::Text& password) {
    Members members;
    if (password) members("password", ComputePasswordHash(password));
    members("consentMarketing", true)("consentChildStats", true);
    Post(errorCallback, usualArea, "users/OTPRegMe", members.AddTo(Json::Write(user, {.hasNulls = false})),
         [callback](const std::string& answer) {
             const auto sent = Json::Read<SentCode>(answer);
             callback(sent.GetCode(), sent.mobileToken);
         });
}

void AccountOTPEndpoint::OTPRegResend(TextCallback callback, ErrorMessage errorCallback,
                                      const std::string& mobileToken) {
    Post(errorCallback, usualArea, "users/OTPRegResend", Members()("mobileToken", mobileToken).ToText(),
         TakeCode(callback));
}

void AccountOTPEndpoint::OTPRegValidate(TextCallback callback, ErrorMessage errorCallback,
                                        const std::string& mobileToken, const std::string& code) {
    Post(errorCallback, usualArea, "users/OTPRegValidate",
         Members()("mobileToken", mobileToken)("code", code).ToText(), [callback](const std::string& answer) {
             callback(std::to_string(Json::Read<ConfirmedCode>(answer).mobileTokenPass));
         });
}

void AccountOTPEndpoint::OTPRegCancel(Callback callback, ErrorMessage errorCallback,
                                      const std::string& mobileToken) {
    Post(errorCallback, usualArea, "users/OTPRegCancel", Members()("mobileToken", mobileToken).ToText(),
         Requests::IgnoringAnswer(callback));
}

void AccountOTPEndpoint::OTPLoginMobilePassword(AccountCallback callback, ErrorMessage errorCallback,
                                                const std::string& mobileToken,
                                                const std::string& mobileTokenPass) {
    SignInRequests::SignIn(
        callback, errorCallback, "OTPLoginMobilePassword",
        WithCredentials(Members()("mobileToken", mobileToken)("mobileTokenPass", mobileTokenPass)));
}
