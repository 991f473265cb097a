// The form in which a grown-up changes a child's profile.
#include "app/profiles/ChosenChild.h"
#include "app/sign_in/FormRequests.h"
#include "base/Clock.h"
#include "base/Logging.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "screens/framework/queries/QueryType.h"
#include "session/Users.h"
#include "ui_kit/forms/Validator.h"

using namespace FormRequests;
using enum EProcessResponseCode;
using Model::ErrorCode;

// Takes down, from the screen's operations, which child is to be edited and where to go back to.
// The fields are static, so the choice doesn't depend on one instance of the component.
class ProfileDetails : public Component {
public:
    static inline ChosenChild currentChild;
    static inline std::string returnScreen;
    // Stays -1 until a tab has been set.
    static inline int returnTab = -1;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("SetCurrentChild", &ProfileDetails::SetCurrentChild);
        f.Operation("SetReturnScreen", &ProfileDetails::SetReturnScreen);
        f.Operation("SetReturnTab", &ProfileDetails::SetReturnTab);
        f.Operation("ShowWhenActiveUserIsChild", &ProfileDetails::ShowWhenActiveUserIsChild);
    }

protected:
    void OnCreate() override { currentChild.LeaveWhenRemoved(*this); }

private:
    void SetCurrentChild(StringPresenter* idPresenter) { currentChild.Choose(idPresenter); }
    void SetReturnScreen(const std::string& screen) { returnScreen = screen; }
    void SetReturnTab(int tab) { returnTab = tab; }
    // Shows the target but doesn't hide it otherwise, so the target has to start out hidden.
    void ShowWhenActiveUserIsChild(SceneObject* target) {
        if (target && Users::GetActiveChild()) target->SetActive(true);
    }
};

REGISTER_COMPONENT(ProfileDetails);

namespace ScreenModel {

struct SaveChildRequest : UIModelOf<SaveChildRequest, IProcess> {
    void OnSuccess(const ProcessResponseCode&) override { PresenterNavigator::OpenScreen("Dashboard"); }

    // Both flags are noted before sending, because the server's code alone doesn't tell which
    // field it refused.
    bool hasNewName = false;
    bool hasNewUsername = false;

    // Blames a field only if it was changed. ConflictError with a new username gives
    // ErrorSaveChildConflict, but with the old username it falls through to ErrorSaveChild;
    // InvalidData gives ErrorSaveChildFieldName only with a new name. No code at all also gives
    // ErrorSaveChild.
    EProcessResponseCode GetFailure(std::optional<ErrorCode> code) const {
        if (code == ErrorCode::ConflictError && hasNewUsername) return ErrorSaveChildConflict;
        return code == ErrorCode::InvalidData && hasNewName ? ErrorSaveChildFieldName : ErrorSaveChild;
    }
};

}  // namespace ScreenModel

namespace Query {

// Checks the fields in order and stops at the first bad one, so one error is reported at a time
// and nothing is sent until the whole form has passed.
std::shared_ptr<ScreenModel::SaveChildRequest> SaveChildRequest(const QueryParams& params) {
    LogInfo("SaveChildRequest query run");
    const auto request = IProcess::Create<ScreenModel::SaveChildRequest>(params);
    const auto child = Users::AsChild(LocalData::userProvider().GetUser(params.GetText("targetUserId")));
    if (!child || !HasAll(params, {"targetUserId", "name", "username", "newPassword", "birthYear"}))
        return Refuse(request, Error);

    // Edits go to a copy; child keeps the old values, against which changes are told.
    const auto changed = Model::Copy(*child);
    changed->name = params.GetText("name");
    // A name left as it was isn't checked, so an old one that breaks the rules doesn't block other
    // changes.
    if (changed->name != child->name && !Validator::ValidateName(*changed->name))
        return Refuse(request, ErrorSaveChildFieldName);
    LogInfo("SaveChildRequest query run: name set to " + *changed->name);

    changed->username = params.GetText("username");
    if (changed->username != child->username && !Validator::ValidateUsername(*changed->username))
        return Refuse(request, ErrorSaveChildFieldUsername);
    LogInfo("SaveChildRequest query run: username set to " + *changed->username);

    Model::Text password;  // none keeps the old one
    if (!params.GetText("newPassword").empty()) password = params.GetText("newPassword");
    if (password && !Validator::ValidatePassword(*password))
        return Refuse(request, ErrorSaveChildFieldPassword);

    if (!Validator::ValidateBirthYear(params.GetText("birthYear")))
        return Refuse(request, ErrorSaveChildFieldBirthYear);
    changed->birthyear = params.GetInt("birthYear");
    // Counts calendar years only: a child born in 2016 is 8 throughout 2024.
    changed->age = Clock::GetNow().GetParts().year - *changed->birthyear;

    request->hasNewName = changed->name != child->name;
    request->hasNewUsername = changed->username != child->username;
    const auto onSaved = [request](SavedState state, IUserProvider::Code code) {
        // The failure code can be chosen only now, when the answer is known. ReportTo makes a
        // callback from both codes, which is called at once with that answer.
        ReportTo(request, SuccessSaveChild, request->GetFailure(ToErrorCode(code)))(state, code);
    };
    LocalData::userProvider().SaveChild(*changed, password, onSaved, request->hasNewUsername);
    return request;
}
REGISTER_REQUEST(SaveChildRequest);

}  // namespace Query
