// A grown-up's new mobile number: a code is texted to it, and then confirmed.
#include "api/endpoints/EndpointProvider.h"
#include "app/sign_in/FormRequests.h"
#include "base/Logging.h"
#include "base/Unicode.h"
#include "data_model/providers/IDatabaseRemote.h"
#include "local_db/LocalData.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/QueryType.h"
#include "ui_kit/forms/Validator.h"

using namespace FormRequests;
using enum EProcessResponseCode;
using Model::ErrorCode;
using Slot = ServerError::ErrorType;

namespace ScreenModel {

// Asks the server to text a code to the new number. The success code carries which form asked,
// since the way back depends on it.
struct ModifyOTPRequest : UIModelOf<ModifyOTPRequest, IProcess> {
    PROPERTY(std::string, mobileNumber);  // that the code went to

    void OnSuccess(const ProcessResponseCode& code) override {
        // A request made from the Dashboard returns there; the other success code returns to
        // LoginEnhanceSecurity.
        OpenCodeScreen(code.responseCode == SuccessAddMobileNumber ? "Dashboard" : "LoginEnhanceSecurity",
                       mobileNumber);
    }
    void OnError(const ProcessResponseCode& code) override {
        // Other failures show no message here. This code has two sources: the local check of the
        // number, and the server's ConflictError, which means that the number is in use already.
        if (code.responseCode != ErrorModOTPMobileNumber) return;
        const bool isTaken = code.ServerErrorCode == ErrorCode::ConflictError;
        ShowError(isTaken ? "mobile_number_already_in_db_error" : "mobile_number_validation_error",
                  Slot::RegistrationMobileNumber);
    }
};

struct ModifyOTPValidateCodeRequest : UIModelOf<ModifyOTPValidateCodeRequest, IProcess> {
    PROPERTY(std::string, screenToOpenAfter);

    void OnSuccess(const ProcessResponseCode&) override {
        // An empty screenToOpenAfter leads to the Library.
        PresenterNavigator::OpenScreen(screenToOpenAfter.empty() ? "Library" : screenToOpenAfter);
    }
    // Whatever went wrong, the message is the same, also for a missing code or number.
    void OnError(const ProcessResponseCode&) override {
        ShowError("otp_code_verification_error", Slot::OTPCodeVerification);
    }
};

}  // namespace ScreenModel

namespace {

// The code screen must know where to go back to, so the outcome tells which form has asked.
EProcessResponseCode GetOutcomeOnShownScreen() {
    // Looks at the screen shown when the answer arrives, not when the request was sent. With no
    // screen or another one the outcome is Error, and no code screen opens.
    const PresenterScreen* shown = PresenterNavigator::GetActivePresenterScreen();
    const std::string name = shown ? shown->GetName() : "";
    if (name == "Dashboard") return SuccessAddMobileNumber;
    return name == "LoginEnhanceSecurity" ? SuccessLoginEnhance : Error;
}

// Reports success only after the attempt to refresh the user table has ended, so that the next
// screen can already find the new number there.
void RefreshUser(std::shared_ptr<IProcess> request) {
    LogInfo("Mod Validated, refreshing user");
    // The server has taken the number, also when it can't tell of it yet.
    const auto onRefreshed = [request](TableState state) {
        if (state != TableState::Local && state != TableState::Downloaded)
            LogInfo("Could not update user from the server");
        request->Report(Success);
    };
    LocalData::userTable().RefreshTable(onRefreshed, true);
}

}  // namespace

namespace Query {

std::shared_ptr<ScreenModel::ModifyOTPRequest> ModifyOTPRequest(const QueryParams& params) {
    const auto request = IProcess::Create<ScreenModel::ModifyOTPRequest>(params);
    if (params.GetText("countryCode").empty() || !params.Has("mobileNumber")) return Refuse(request, Error);
    if (!Validator::ValidatePhoneNumber(params.GetText("mobileNumber")))
        return Refuse(request, ErrorModOTPMobileNumber);

    const std::string number = GetFullNumber(params);
    const auto onSent = [request, number](const std::string&) {
        // Must be set before Report, because OnSuccess passes it to the code screen.
        request->mobileNumber = number;
        request->Report(GetOutcomeOnShownScreen());
    };
    const auto onError = [request](const std::string&, ErrorCode code) {
        // Only a conflict becomes a mobile number error; with plain Error, OnError stays silent.
        request->Report(code == ErrorCode::ConflictError ? ErrorModOTPMobileNumber : Error, code);
    };
    EndpointProvider::AccountOTPEndpoint().OTPModSendCode(onSent, onError, number);
    return request;
}

std::shared_ptr<ScreenModel::ModifyOTPValidateCodeRequest> ModifyOTPValidateCodeRequest(
    const QueryParams& params) {
    LogInfo("ModifyOTPValidateCodeRequest query run");
    const auto request = IProcess::Create<ScreenModel::ModifyOTPValidateCodeRequest>(params);
    const std::string number = params.GetText("mobileNumber");
    if (!params.Has("code")) return Refuse(request, Error);
    // Stored before the server is asked, since OnSuccess reads it.
    request->screenToOpenAfter = params.GetText("screenToOpenAfter");
    if (number.empty()) return Refuse(request, ErrorLoginPhoneNumber);

    LogInfo("ModifyOTPValidateCodeRequest query run:\nmobileNumber: " + number);
    // The lambdas hold the request by shared pointer, which keeps it alive until the answer comes.
    const auto onError = [request](const std::string& message, ErrorCode code) {
        LogInfo("Mod validation failed: " + message);
        request->Report(ErrorOTPCodeVerify, code);
    };
    // Spaces around a typed code would make it differ from the one that was texted, so they are
    // cut off.
    EndpointProvider::AccountOTPEndpoint().OTPModValidateCode([request] { RefreshUser(request); }, onError,
                                                              number, Unicode::Trim(params.GetText("code")));
    return request;
}

REGISTER_REQUEST(ModifyOTPRequest);
REGISTER_REQUEST(ModifyOTPValidateCodeRequest);

}  // namespace Query
