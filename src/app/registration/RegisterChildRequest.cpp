// A new child for the account that is signed in.
#include "app/sign_in/FormRequests.h"
#include "base/Clock.h"
#include "base/Logging.h"
#include "local_db/LocalData.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/QueryType.h"
#include "ui_kit/forms/Validator.h"

using namespace FormRequests;
using enum EProcessResponseCode;
using Model::ErrorCode;

namespace ScreenModel {

// A conflict is the only failure with a message of its own here. It is recognised by the server's
// code, so that code has to travel with the report.
struct RegisterChildRequest : UIModelOf<RegisterChildRequest, IProcess> {
    void OnSuccess(const ProcessResponseCode&) override { PresenterNavigator::OpenScreen("AddChild"); }
    void OnError(const ProcessResponseCode& code) override {
        if (code.ServerErrorCode == ErrorCode::ConflictError)
            ShowError("reg_child_already_exists", ServerError::ErrorType::RegistrationChild);
    }
};

}  // namespace ScreenModel

namespace Query {

std::shared_ptr<ScreenModel::RegisterChildRequest> RegisterChildReq(const QueryParams& params) {
    LogInfo("RegisterChild query run:");
    const auto request = IProcess::Create<ScreenModel::RegisterChildRequest>(params);
    const std::string password = params.GetText("password");
    // The birth year isn't in this list: ValidateBirthYear alone judges it, so its refusal names
    // the field instead of being a general Error.
    if (!HasAll(params, {"username", "password", "name"})) return Refuse(request, Error);
    if (!Validator::ValidateName(params.GetText("name"))) return Refuse(request, ErrorRegChildFieldName);
    if (!Validator::ValidateUsername(params.GetText("username")))
        return Refuse(request, ErrorRegChildFieldUserName);
    // Must stay ahead of GetInt below, which turns the same text into a number.
    if (!Validator::ValidateBirthYear(params.GetText("birthYear")))
        return Refuse(request, ErrorRegChildFieldBirthYear);
    if (!Validator::ValidatePassword(password)) return Refuse(request, ErrorRegChildFieldPassword);

    Model::Child child;
    child.type = "Child";
    child.name = params.GetText("name");
    child.username = params.GetText("username");
    child.birthyear = params.GetInt("birthYear");
    // The difference of the years alone, whatever the month: a child born in 2015 counts as 9
    // during all of 2024.
    child.age = Clock::GetNow().GetParts().year - *child.birthyear;
    LocalData::userProvider().RegisterChild(
        child, password, [request](RegisteredState state, IUserProvider::Code code) {
            // Data that the server finds invalid is shown at the name field, and any other failure
            // is general. This is worked out before the state is looked at; ReportTo receives both
            // outcomes together with the state.
            const auto failure =
                ToErrorCode(code) == ErrorCode::InvalidData ? ErrorRegChildFieldName : ErrorRegChild;
            ReportTo(request, SuccessRegChild, failure)(state, code);
        });
    return request;
}
REGISTER_REQUEST(RegisterChildReq);

}  // namespace Query
