// The request for a link by which a forgotten password is chosen anew.
#include "api/engine/AccountHandler.h"
#include "app/sign_in/FormRequests.h"
#include "base/Logging.h"
#include "local_db/LocalData.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/QueryType.h"
#include "ui_kit/forms/Validator.h"

using namespace FormRequests;
using enum EProcessResponseCode;
using Model::ErrorCode;

namespace ScreenModel {

struct PasswordRecoveryRequest : UIModelOf<PasswordRecoveryRequest, IProcess> {
    void OnSuccess(const ProcessResponseCode&) override { PresenterNavigator::OpenScreen("Login"); }
    void OnError(const ProcessResponseCode& code) override {
        constexpr auto slot = ServerError::ErrorType::ResetPassword;
        // Trouble on the server and a missing address are reported as Error and set no text in
        // this slot.
        if (code.responseCode != ErrorPasswordRecovery) return;
        if (code.ServerErrorCode == ErrorCode::Exception) ShowError("pwd_recovery_failed", slot);
        if (code.ServerErrorCode == ErrorCode::TooManyRequests) ShowError("too_many_requests", slot);
    }
};

}  // namespace ScreenModel

namespace Query {

std::shared_ptr<ScreenModel::PasswordRecoveryRequest> PasswordRecoveryRequest(const QueryParams& params) {
    LogInfo("PasswordRecoveryRequest query run");
    const auto request = IProcess::Create<ScreenModel::PasswordRecoveryRequest>(params);
    const std::string email = params.GetText("email");
    // Neither a missing nor a malformed address is sent; the first is a general Error, the second
    // an error of the recovery.
    if (!params.Has("email")) return Refuse(request, Error);
    if (!Validator::ValidateEmail(email))
        return Refuse(request, ErrorPasswordRecovery, ErrorCode::ServerError);

    const auto onAnswer = [request](RecoveryState state, IUserProvider::Code code) {
        // An unknown address and a server in trouble may come with the same code.
        const auto error = ToErrorCode(code);
        // ServerError counts as trouble in any case, Exception only if AccountHandler saw no
        // refusal. An Exception with a refusal therefore ends as ErrorPasswordRecovery and shows
        // "pwd_recovery_failed", and without one it ends as Error. TooManyRequests is not trouble,
        // so its own text can appear.
        const bool isTrouble = error == ErrorCode::ServerError ||
                               (error == ErrorCode::Exception && !AccountHandler::IsRefusal());
        // For a state other than Error, ReportTo reports success and the chosen failure is
        // ignored.
        ReportTo(request, SuccessPasswordRecovery, isTrouble ? Error : ErrorPasswordRecovery)(state, code);
    };
    LocalData::userProvider().PasswordRecovery(onAnswer, email);
    return request;
}
REGISTER_REQUEST(PasswordRecoveryRequest);

}  // namespace Query
