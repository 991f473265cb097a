// A grown-up's new name, new password, or first e-mail address.
#include "app/sign_in/FormRequests.h"
#include "base/Logging.h"
#include "local_db/LocalData.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/QueryType.h"
#include "session/Users.h"
#include "ui_kit/forms/Validator.h"

using namespace FormRequests;
using enum EProcessResponseCode;
using Model::ErrorCode;

namespace ScreenModel {

struct SaveAdultRequest : UIModelOf<SaveAdultRequest, IProcess> {
    void OnSuccess(const ProcessResponseCode&) override { PresenterNavigator::OpenScreen("Dashboard"); }
    void OnError(const ProcessResponseCode& code) override {
        // The address is reported as taken only on a conflict. One that the validator refuses has
        // the same response code but no ConflictError, so it shows no message here.
        if (code.responseCode == ErrorSaveAdultFieldAddEmail &&
            code.ServerErrorCode == ErrorCode::ConflictError)
            ShowError("registration_email_error", ServerError::ErrorType::RegistrationAdult);
    }
};

}  // namespace ScreenModel

namespace {

using Request = std::shared_ptr<ScreenModel::SaveAdultRequest>;

// What the server's refusal means depends on what was to be changed.
EProcessResponseCode GetFailure(EProcessResponseCode success, std::optional<ErrorCode> code) {
    const bool isInvalid = code == ErrorCode::InvalidData;
    // The success code stands for the kind of change: a name, an e-mail address, or else a
    // password.
    if (success == SuccessSaveAdult) return isInvalid ? ErrorSaveAdultFieldName : ErrorSaveAdult;
    // For example, ConflictError becomes ErrorSaveAdultFieldAddEmail here, and OnError then shows
    // its message; for a name the same code gives plain ErrorSaveAdult.
    if (success == SuccessSaveAdultAddEmail)
        return isInvalid || code == ErrorCode::ConflictError ? ErrorSaveAdultFieldAddEmail : ErrorSaveAdult;
    // Only password changes get this far, so BadRequest is taken to mean that the old password
    // didn't match.
    if (code == ErrorCode::BadRequest) return ErrorSaveAdultPasswordMismatch;
    return isInvalid ? ErrorSaveAdultFieldNewPassword : ErrorSaveAdult;
}

// Builds the callback for the provider. It copies the request pointer, which keeps the request
// alive until the answer, and picks the failure code only when the server's code is known.
IUserProvider::Callback<SavedState> OnSaved(Request request, EProcessResponseCode success) {
    return [=](SavedState state, IUserProvider::Code code) {
        ReportTo(request, success, GetFailure(success, ToErrorCode(code)))(state, code);
    };
}

Request SaveName(Request request, Model::User& user, const QueryParams& params) {
    if (!params.Has("name")) return Refuse(request, Error);
    // exchange puts in the new name and returns the old one, and the comparison then sees the new:
    // from Ann to Anna is a change, from Ann to Ann isn't, and an unchanged name skips the check.
    const bool isChanged = std::exchange(user.name, params.GetText("name")) != user.name;
    if (isChanged && !Validator::ValidateName(*user.name)) return Refuse(request, ErrorSaveAdultFieldName);

    LogInfo("SaveAdultRequest query run: name set to " + *user.name);
    // The three empty arguments are the places of the new password, the old password and the
    // e-mail address, as the calls below show.
    LocalData::userProvider().SaveMe(user, {}, {}, {}, OnSaved(request, SuccessSaveAdult));
    return request;
}

Request SavePassword(Request request, const Model::User& user, const QueryParams& params) {
    const std::string password = params.GetText("newPassword");
    const std::string oldPassword = params.GetText("oldPassword");
    if (!HasAll(params, {"newPassword", "oldPassword"})) return Refuse(request, Error);
    if (!Validator::ValidatePassword(password)) return Refuse(request, ErrorSaveAdultFieldNewPassword);
    // The old password has to pass the same rule, so a malformed one is refused without asking the
    // server.
    if (!Validator::ValidatePassword(oldPassword)) return Refuse(request, ErrorSaveAdultFieldOldPassword);

    LocalData::userProvider().SaveMe(user, password, oldPassword, {},
                                     OnSaved(request, SuccessSaveAdultPassword));
    return request;
}

Request AddEmail(Request request, const Model::User& user, const QueryParams& params) {
    const std::string email = params.GetText("addEmail");
    const std::string password = params.GetText("addPassword");
    if (!HasAll(params, {"addEmail", "addPassword"})) return Refuse(request, Error);
    if (!Validator::ValidateEmail(email)) return Refuse(request, ErrorSaveAdultFieldAddEmail);
    if (!Validator::ValidatePassword(password)) return Refuse(request, ErrorSaveAdultFieldAddPassword);

    LogInfo("SaveAdultRequest query run: new email address and password set.");
    // The password goes in the place of a new one, with no old one beside it, since this form
    // doesn't ask for one.
    LocalData::userProvider().SaveMe(user, password, {}, email, OnSaved(request, SuccessSaveAdultAddEmail));
    return request;
}

}  // namespace

namespace Query {

// Makes one kind of change per request, chosen by targetData; an unknown target is an error. It
// changes the active user, and refuses if that is a child.
Request SaveAdultRequest(const QueryParams& params) {
    LogInfo("SaveAdultRequest query run");
    const auto request = IProcess::Create<ScreenModel::SaveAdultRequest>(params);
    const auto user = Users::GetActive();
    if (!user || Users::AsChild(user)) return Refuse(request, Error);

    // SaveName writes into this copy, so a refused name leaves the active user as it was.
    const auto changed = Model::Copy(*user);
    const std::string target = params.GetText("targetData");
    if (target == "name") return SaveName(request, *changed, params);
    if (target == "newPassword") return SavePassword(request, *changed, params);
    if (target == "addEmail") return AddEmail(request, *changed, params);
    return Refuse(request, Error);
}
REGISTER_REQUEST(SaveAdultRequest);

}  // namespace Query
