// A new account for a parent or teacher: at once with an e-mail address, or in two steps with a mobile
// number.
#include "api/endpoints/EndpointProvider.h"
#include "app/registration/AddChild.h"
#include "app/sign_in/FormRequests.h"
#include "base/Logging.h"
#include "base/Unicode.h"
#include "data_model/users/Teacher.h"
#include "local_db/LocalData.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/users/RegisterAdultType.h"
#include "session/Users.h"
#include "ui_kit/forms/Validator.h"

using namespace FormRequests;
using enum EProcessResponseCode;
using Model::ErrorCode;
using Slot = ServerError::ErrorType;

namespace {

// The answer by which RegisterAdultOTPReq tells a taken e-mail address from a taken mobile number,
// which comes back as ConflictError.
constexpr auto emailTaken = static_cast<ErrorCode>(4091);

// The account is there, also when the sign-in after it has failed.
void GoOnAsRegistered() {
    if (!Users::GetLoggedIn()) {
        PresenterNavigator::OpenScreen("Login");
        return ShowError("registered_sign_in", Slot::Login);
    }
    // Set before the screen is opened, so that the redirect is already in place when AddChild
    // comes up.
    AddChild::SetRedirectScreen("ProfileSelector");
    PresenterNavigator::OpenScreen("AddChild");
}

// Fills what both ways of registering share. The username stays unset when no e-mail address was
// given, and RegisterAdultOTPReq relies on that to see whether there is an address to check.
std::shared_ptr<Model::Adult> CreateAccount(const QueryParams& params, bool isTeacher) {
    std::shared_ptr<Model::Adult> account = std::make_shared<Model::Adult>();
    if (isTeacher) {
        // The teacher replaces the plain adult before the common fields are set, so they land on
        // the object that is returned.
        const auto teacher = std::make_shared<Model::Teacher>();
        teacher->schoolName = params.GetText("school");
        account = teacher;
    }
    account->type = isTeacher ? "Teacher" : "Adult";
    account->name = params.GetText("name");
    if (const std::string email = params.GetText("email"); !email.empty()) account->username = email;
    account->privacyPolicyAccepted = true;
    return account;
}

}  // namespace

namespace ScreenModel {

// Only a conflict gets a message from here. Other failures are told apart by the response code
// alone.
struct RegisterAdultRequest : UIModelOf<RegisterAdultRequest, IProcess> {
    void OnSuccess(const ProcessResponseCode&) override { GoOnAsRegistered(); }
    void OnError(const ProcessResponseCode& code) override {
        if (code.ServerErrorCode == ErrorCode::ConflictError)
            ShowError("registration_email_error", Slot::RegistrationAdult);
    }
};

struct RegisterAdultOTPRequest : UIModelOf<RegisterAdultOTPRequest, IProcess> {
    // The full number, put here by RegisterAdultOTPReq so that OnSuccess can hand it to the code
    // screen.
    PROPERTY(std::string, mobileNumber);
    PROPERTY(std::string, mobileToken);  // names the registration until its code is confirmed

    void OnSuccess(const ProcessResponseCode&) override {
        OpenCodeScreen("RegistrationFormMobileNumber", mobileNumber, mobileToken);
    }
    // A response code can come from the form's own check or from the server. A malformed number is
    // refused without a server code and gets the validation message, while a number the server
    // knows arrives with ConflictError and gets the "already in db" message.
    void OnError(const ProcessResponseCode& code) override {
        if (code.responseCode == ErrorRegAdultFieldEmail)
            ShowError("registration_email_error", Slot::RegistrationAdult);
        if (code.responseCode != ErrorRegAdultFieldMobileNumber) return;
        const bool isTaken = code.ServerErrorCode == ErrorCode::ConflictError;
        ShowError(isTaken ? "mobile_number_already_in_db_error" : "mobile_number_validation_error",
                  Slot::RegistrationMobileNumber);
    }
};

// The second step: the code that was sent is confirmed for the registration that mobileToken
// names, and then the new user is signed in.
struct RegisterOTPValidateCodeRequest : UIModelOf<RegisterOTPValidateCodeRequest, IProcess> {
    PROPERTY(std::string, mobileToken);

    void OnSuccess(const ProcessResponseCode&) override { GoOnAsRegistered(); }
    void OnError(const ProcessResponseCode&) override {
        ShowError("otp_code_verification_error", Slot::OTPCodeVerification);
    }
};

}  // namespace ScreenModel

namespace Query {

// Narrows the type to three values: "Teacher" and "Child" pass as they are, and everything else,
// also a missing type, becomes "Adult". So "Parent" gives userType "Adult" with isTeacher false.
std::shared_ptr<ScreenModel::RegisterAdultType> RegisterAdultType(const QueryParams& params) {
    LogInfo("RegisterAdultType query run:");
    auto model = std::make_shared<ScreenModel::RegisterAdultType>();
    const std::string type = params.GetText("type");
    model->isTeacher = type == "Teacher";
    model->userType = model->isTeacher || type == "Child" ? type : "Adult";
    return model;
}

// Runs every check before the provider is called, and the first one that fails decides which field
// is reported. With a bad name and a bad password, only the name is refused.
std::shared_ptr<ScreenModel::RegisterAdultRequest> RegisterAdultReq(const QueryParams& params) {
    LogInfo("RegisterAdult query run:");
    const auto request = IProcess::Create<ScreenModel::RegisterAdultRequest>(params);
    const std::string email = params.GetText("email");
    const std::string password = params.GetText("password");
    const bool isTeacher = params.GetText("type") == "Teacher";
    if (!HasAll(params, {"email", "password", "name", "type", "newsletter"})) return Refuse(request, Error);
    if (!Validator::ValidateName(params.GetText("name"))) return Refuse(request, ErrorRegAdultFieldName);
    if (!Validator::ValidateEmail(email)) return Refuse(request, ErrorRegAdultFieldEmail);
    if (!Validator::ValidatePassword(password)) return Refuse(request, ErrorRegAdultFieldPassword);
    if (isTeacher && !Validator::ValidateSchool(params.GetText("school")))
        return Refuse(request, ErrorRegAdultFieldSchool);

    LogInfo("RegisterAdult query User type:" + params.GetText("type"));
    const auto account = CreateAccount(params, isTeacher);
    account->consentNewsletter = params.GetFlag("newsletter");
    // Ignores how the sign-in ended, because the account exists by then. Reporting a failure would
    // send the user back to register an address that is now taken; GoOnAsRegistered looks for a
    // signed-in user instead.
    const auto onLogin = [request](LoginState, IUserProvider::Code) { request->Report(SuccessRegAdult); };
    // The sign-in waits for the registration's answer, since there is no account to sign in to
    // before. The callback copies the e-mail address, the password and the request, because the
    // locals may be gone when it runs.
    LocalData::userProvider().RegisterAdult(*account, password,
                                            [=](RegisteredState state, IUserProvider::Code code) {
                                                if (state == RegisteredState::Error)
                                                    return request->Report(ErrorRegAdult, ToErrorCode(code));
                                                LocalData::userProvider().Login(onLogin, email, password);
                                            });
    return request;
}

// The first step with a mobile number. It makes no account that can be used yet: success brings a
// token, which the code screen needs for the second step. The e-mail address and the password are
// optional here.
std::shared_ptr<ScreenModel::RegisterAdultOTPRequest> RegisterAdultOTPReq(const QueryParams& params) {
    LogInfo("RegisterAdultOTP query run:");
    const auto request = IProcess::Create<ScreenModel::RegisterAdultOTPRequest>(params);
    if (!HasAll(params, {"name", "mobileNumber", "countryCode"})) return Refuse(request, Error);
    if (!Validator::ValidateName(params.GetText("name"))) return Refuse(request, ErrorRegAdultFieldName);
    if (!Validator::ValidatePhoneNumber(params.GetText("mobileNumber")))
        return Refuse(request, ErrorRegAdultFieldMobileNumber);

    const auto account = CreateAccount(params, false);
    account->mobileNumber = request->mobileNumber = GetFullNumber(params);
    // The form hides the newsletter switch once a number is typed, so nobody has been asked for
    // this consent.
    account->consentNewsletter = false;
    // Stays unset unless an e-mail address came too, so a password typed without one is dropped.
    // With an address, an empty password counts as not given and isn't validated.
    Model::Text password;
    if (account->username) {
        if (!Validator::ValidateEmail(*account->username)) return Refuse(request, ErrorRegAdultFieldEmail);
        if (!params.GetText("password").empty()) password = params.GetText("password");
        if (password && !Validator::ValidatePassword(*password))
            return Refuse(request, ErrorRegAdultFieldPassword);
    }

    const auto onAnswer = [request](const Model::Text&, const Model::Text& mobileToken,
                                    IUserProvider::Code code) {
        // Stored before any report, because OnSuccess passes the token on to the code screen.
        request->mobileToken = mobileToken.value_or("");
        const auto error = ToErrorCode(code);
        if (!error) return request->Report(Success);
        // Has to come before the general mapping below, where this code would end up as a plain
        // Error and the e-mail field would get no message.
        if (error == emailTaken) return request->Report(ErrorRegAdultFieldEmail, error);
        request->Report(error == ErrorCode::ConflictError ? ErrorRegAdultFieldMobileNumber : Error, error);
    };
    LocalData::userProvider().RegisterAdultOTP(*account, password, onAnswer);
    return request;
}

std::shared_ptr<ScreenModel::RegisterOTPValidateCodeRequest> RegisterOTPValidateCodeRequest(
    const QueryParams& params) {
    LogInfo("RegisterOTPValidateCodeRequest query run");
    const auto request = IProcess::Create<ScreenModel::RegisterOTPValidateCodeRequest>(params);
    // Kept in the request because the sign-in in onValid needs the same token again after the code
    // has been checked.
    request->mobileToken = params.GetText("mobileToken");
    if (!params.Has("code") || request->mobileToken.empty()) return Refuse(request, Error);

    // A call that succeeds but brings an empty pass counts as a wrong code. Otherwise the pass
    // serves as the password for signing in with the token.
    const auto onValid = [request](const std::string& pass) {
        if (pass.empty()) return request->Report(ErrorOTPCodeVerify);
        // As with the e-mail address, a failed sign-in still reports success, and GoOnAsRegistered
        // then opens the login screen.
        const auto onLogin = [request](LoginState, IUserProvider::Code) { request->Report(SuccessLogin); };
        LocalData::userProvider().LoginOTPMobilePassword(onLogin, request->mobileToken, pass);
    };
    const auto onError = [request](const std::string& message, ErrorCode code) {
        LogInfo("Reg validation failed: " + message);
        request->Report(ErrorOTPCodeVerify, code);
    };
    // The code is trimmed, so a space typed or pasted around it doesn't make it wrong.
    EndpointProvider::AccountOTPEndpoint().OTPRegValidate(onValid, onError, request->mobileToken,
                                                          Unicode::Trim(params.GetText("code")));
    return request;
}

REGISTER_QUERY(RegisterAdultType);
REGISTER_REQUEST(RegisterAdultReq);
REGISTER_REQUEST(RegisterAdultOTPReq);
REGISTER_REQUEST(RegisterOTPValidateCodeRequest);

}  // namespace Query
