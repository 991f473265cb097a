// The requests behind the forms of the sign-in screen.
#include "api/endpoints/EndpointProvider.h"
#include "app/sign_in/FormRequests.h"
#include "base/Logging.h"
#include "base/Unicode.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/EmptyResult.h"
#include "session/Users.h"
#include "ui_kit/forms/Validator.h"

using namespace FormRequests;
using enum EProcessResponseCode;
using Model::ErrorCode;
using Slot = ServerError::ErrorType;

namespace {

bool ArePoliciesAccepted(const QueryParams& params) { return params.GetFlag("policiesAccepted", true); }

// A refusal over the policies replaces the form's own text, but still appears in the slot of the
// form that was sent.
void ShowRefusal(const ProcessResponseCode& code, std::string_view textId, Slot slot) {
    ShowError(code.responseCode == ErrorLoginPrivacyAndTerms ? "login_error_privacy" : textId, slot);
}

}  // namespace

namespace ScreenModel {

struct LoginRequest : UIModelOf<LoginRequest, IProcess> {
    void OnSuccess(const ProcessResponseCode&) override {
        const auto user = Users::GetLoggedIn();
        // A child is exempt, and an absent number counts as an empty one. Without a user this is
        // false, and OpenIfSignedIn then opens nothing.
        const bool lacksNumber = user && !Users::AsChild(user) && user->mobileNumber.value_or("").empty();
        OpenIfSignedIn(lacksNumber ? "LoginEnhanceSecurity" : "ProfileSelector");
    }
    void OnError(const ProcessResponseCode& code) override { ShowRefusal(code, "login_error", Slot::Login); }
};

struct LoginCodeRequest : UIModelOf<LoginCodeRequest, IProcess> {
    void OnSuccess(const ProcessResponseCode&) override { OpenIfSignedIn("ProfileSelector"); }
    void OnError(const ProcessResponseCode& code) override {
        ShowRefusal(code, "student_code_not_correct", Slot::LoginCode);
    }
};

struct LoginOTPRequest : UIModelOf<LoginOTPRequest, IProcess> {
    PROPERTY(std::string, mobileNumber);  // that the code went to

    // The opener "Login" makes the code screen validate with LoginOTPValidateCodeRequest and makes
    // its back button lead here.
    void OnSuccess(const ProcessResponseCode&) override { OpenCodeScreen("Login", mobileNumber); }
    void OnError(const ProcessResponseCode& code) override {
        // ErrorLoginPhoneNumber has two sources in the query. The format check reports it without
        // a server code, which gives the validation text; the endpoint's failure reports it with
        // NoInternetError, which gives the text about an unknown number.
        if (code.responseCode != ErrorLoginPhoneNumber) return ShowRefusal(code, "login_error", Slot::Login);
        const bool isUnknown = code.ServerErrorCode == ErrorCode::NoInternetError;
        ShowError(isUnknown ? "mobile_number_not_in_db_error" : "mobile_number_validation_error",
                  Slot::Login);
    }
};

struct LoginOTPValidateCodeRequest : UIModelOf<LoginOTPValidateCodeRequest, IProcess> {
    void OnSuccess(const ProcessResponseCode&) override { OpenIfSignedIn("ProfileSelector"); }
    // Every failure gets the same text, whether the code was missing, the number was empty or the
    // provider refused.
    void OnError(const ProcessResponseCode&) override {
        ShowError("otp_code_verification_error", Slot::OTPCodeVerification);
    }
};

struct LoginClasseraRequest : UIModelOf<LoginClasseraRequest, IProcess> {
    void OnSuccess(const ProcessResponseCode&) override { OpenIfSignedIn("Library"); }
    void OnError(const ProcessResponseCode& code) override { ShowError(GetReason(code), Slot::LoginCode); }

    // The sentences serve as text ids, since ShowError looks them up in the translations. Changing
    // their spelling here asks for a different key. A failure without a server code ends at the
    // last one.
    static std::string_view GetReason(const ProcessResponseCode& code) {
        if (code.ServerErrorCode == ErrorCode::Unauthorized)
            return "User doesn't have permission to open the app";
        return code.ServerErrorCode == ErrorCode::UserCanceled ? "User canceled" : "Smthing went wrong";
    }
};

struct LoginAppleRequest : UIModelOf<LoginAppleRequest, IProcess> {
    void OnSuccess(const ProcessResponseCode&) override { OpenIfSignedIn("ProfileSelector"); }
};

}  // namespace ScreenModel

namespace Query {

std::shared_ptr<ScreenModel::EmptyResult> LoginScreen() {
    LogInfo("LoginScreen query run");
    // Loading the screen has a side effect: it signs out whoever is signed in, so each form starts
    // without a user.
    LocalData::userProvider().LogOut();
    return std::make_shared<ScreenModel::EmptyResult>();
}

std::shared_ptr<ScreenModel::LoginRequest> LoginRequest(const QueryParams& params) {
    LogInfo("LoginRequest query run");
    // Created before the checks, because a refusal too is reported on the request that the caller
    // gets back.
    const auto request = IProcess::Create<ScreenModel::LoginRequest>(params);
    const std::string userName = params.GetText("userName");
    const std::string password = params.GetText("password");
    // Presence is checked before content, so a missing field is a general Error, while a malformed
    // one is an error of the form.
    if (!HasAll(params, {"userName", "password"})) return Refuse(request, Error);
    if (!ArePoliciesAccepted(params)) return Refuse(request, ErrorLoginPrivacyAndTerms);
    // Nothing is sent for a malformed name or password. ErrorLogin leads to the same "login_error"
    // text as a refusal by the provider.
    if (!Validator::ValidateEmailOrUsername(userName) || !Validator::ValidatePassword(password))
        return Refuse(request, ErrorLogin, ErrorCode::ServerError);

    // The callback shares ownership of the request, which therefore lives until the answer comes,
    // even if the caller has let go of it.
    LocalData::userProvider().Login(ReportTo(request, SuccessLogin, ErrorLogin), userName, password);
    return request;
}

std::shared_ptr<ScreenModel::LoginCodeRequest> LoginCodeRequest(const QueryParams& params) {
    LogInfo("LoginCodeRequest query run");
    const auto request = IProcess::Create<ScreenModel::LoginCodeRequest>(params);
    // Trimmed before validation, so that spaces around a pasted code neither fail the check nor
    // reach the provider.
    const std::string code = Unicode::Trim(params.GetText("accessCode"));
    if (!params.Has("accessCode")) return Refuse(request, Error);
    if (!ArePoliciesAccepted(params)) return Refuse(request, ErrorLoginPrivacyAndTerms);
    if (!Validator::ValidateAccessCode(code)) return Refuse(request, ErrorLoginCode, ErrorCode::ServerError);

    LocalData::userProvider().LoginWithAccessToken(ReportTo(request, SuccessLoginCode, ErrorLoginCode), code);
    return request;
}

std::shared_ptr<ScreenModel::LoginOTPRequest> LoginOTPRequest(const QueryParams& params) {
    LogInfo("LoginOTPRequest query run");
    const auto request = IProcess::Create<ScreenModel::LoginOTPRequest>(params);
    if (!HasAll(params, {"countryCode", "mobileNumber"})) return Refuse(request, Error);
    if (!ArePoliciesAccepted(params)) return Refuse(request, ErrorLoginPrivacyAndTerms);
    // Checks the number as typed, without its dial code; the two are joined only after this.
    if (!Validator::ValidatePhoneNumber(params.GetText("mobileNumber")))
        return Refuse(request, ErrorLoginPhoneNumber);

    LogInfo("LoginOTPRequest query run for :\nmobileNumber: " + params.GetText("mobileNumber"));
    const std::string number = GetFullNumber(params);
    const auto onSent = [request, number](const std::string&) {
        // Must be stored before the report, because OnSuccess passes it on to the code screen.
        request->mobileNumber = number;
        request->Report(SuccessLogin);
    };
    const auto onError = [request](const std::string&, ErrorCode code) {
        // NoInternetError is turned into an error of the phone number, and OnError then says that
        // the number is unknown. Other codes become ErrorLogin and show "login_error".
        request->Report(code == ErrorCode::NoInternetError ? ErrorLoginPhoneNumber : ErrorLogin, code);
    };
    // This only has a code sent, and so goes to the endpoint rather than the user provider. The
    // sign-in itself happens in LoginOTPValidateCodeRequest.
    EndpointProvider::AccountOTPEndpoint().OTPLoginSendCode(onSent, onError, number);
    return request;
}

std::shared_ptr<ScreenModel::LoginOTPValidateCodeRequest> LoginOTPValidateCodeRequest(
    const QueryParams& params) {
    LogInfo("LoginOTPValidateCodeRequest query run");
    const auto request = IProcess::Create<ScreenModel::LoginOTPValidateCodeRequest>(params);
    // Has to arrive with its dial code already joined, as LoginOTPRequest hands it to the code
    // screen; nothing is added to it here.
    const std::string number = params.GetText("mobileNumber");
    if (!params.Has("code")) return Refuse(request, Error);
    if (number.empty()) return Refuse(request, ErrorLoginPhoneNumber);

    LogInfo("LoginOTPValidateCodeRequest query run:\nmobileNumber: " + number);
    LocalData::userProvider().LoginWithOTP(ReportTo(request, SuccessLogin, ErrorOTPCodeVerify), number,
                                           Unicode::Trim(params.GetText("code")));
    return request;
}

std::shared_ptr<ScreenModel::LoginClasseraRequest> LoginClasseraRequest(const QueryParams& params) {
    LogInfo("LoginClasseraRequest query run");
    const auto request = IProcess::Create<ScreenModel::LoginClasseraRequest>(params);
    // Without parameters no sign-in starts, and the request is returned with nothing reported on
    // it.
    if (!params.IsEmpty())
        LocalData::userProvider().LoginWithClassera(ReportTo(request, SuccessLoginCode, ErrorLoginClassera));
    return request;
}

// Its button belongs to no form, so a failure gets the general dialog. Who closed the page needs no word.
std::shared_ptr<ScreenModel::LoginAppleRequest> LoginAppleRequest(const QueryParams& params) {
    LogInfo("LoginAppleRequest query run");
    const auto request = IProcess::Create<ScreenModel::LoginAppleRequest>(params);
    LocalData::userProvider().LoginWithApple([request](LoginState state, IUserProvider::Code code) {
        // The failure code depends on the answer, so ReportTo is built inside the callback and
        // called at once. UserCanceled gives ErrorLogin, while another code or none gives Error.
        // When the state is not Error, the choice has no effect.
        const auto failure = ToErrorCode(code) == ErrorCode::UserCanceled ? ErrorLogin : Error;
        ReportTo(request, SuccessLogin, failure)(state, code);
    });
    return request;
}

REGISTER_REQUEST(LoginScreen);
REGISTER_REQUEST(LoginRequest);
REGISTER_REQUEST(LoginCodeRequest);
REGISTER_REQUEST(LoginOTPRequest);
// SMSVerification refers to this request by its name as text, so a new name has to be entered
// there too.
REGISTER_REQUEST(LoginOTPValidateCodeRequest);
REGISTER_REQUEST(LoginClasseraRequest);
REGISTER_REQUEST(LoginAppleRequest);

}  // namespace Query
