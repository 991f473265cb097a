/*
 * Asks whether a new daily goal shall be sent and sees it through. Setup fills in the child, the
 * minutes and the slider's controller before the window opens, and then either OnConfirm or
 * OnCancel takes that controller, which settles the question. After a yes the goal goes to the
 * server, then into the local record, then back to the slider, and last the user table is
 * refreshed.
 */
#include "dashboard/goal/GoalConfirmController.h"

#include "api/endpoints/children/ReadingHistoryEndpoint.h"
#include "base/Replace.h"
#include "dashboard/goal/GoalController.h"
#include "data_model/providers/IDatabaseRemote.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/layout/AnimatedScreen.h"
#include "session/Users.h"
#include "text/Text.h"

REGISTER_COMPONENT(GoalConfirmController);

namespace {

// Only once the server has the goal: a refresh that overtook the request would bring the old one back.
void StoreGoal(const std::string& childId, int seconds) {
    if (const auto child = Users::AsChild(LocalData::userProvider().GetUser(childId))) {
        // The change is made on a copy, which OnSaved receives, and not on the record that was
        // looked up.
        const auto changed = std::make_shared<Model::Child>(*child);
        changed->readTimeGoal = seconds;
        LocalData::userProvider().OnSaved(changed);
    }
}

}  // namespace

void GoalConfirmController::Describe(Fields& f) {
    Component::Describe(f);
    f("confirmText", confirmText);
    f.Operation("OnConfirm", &GoalConfirmController::OnConfirm);
    f.Operation("OnCancel", &GoalConfirmController::OnCancel);
}

void GoalConfirmController::Setup(const std::string& childId, int aMinutes, GoalController& aGoalController) {
    mChildId = childId;
    minutes = aMinutes;
    goalController = &aGoalController;
    confirmText->SetText(
        ReplaceAll(TranslationManager::GetTranslation("dg_confirm_text"), ":MIN:", std::to_string(minutes)));
}

void GoalConfirmController::OnConfirm() {
    if (!goalController) return;
    // There is none, and so the call fails, when the child was removed on another device meanwhile.
    const auto child = LocalData::userProvider().GetUser(mChildId);
    // Taken before the window hides: hiding can lead through OnDisable to OnCancel, which would
    // set the slider back while the request is under way. It also makes a second tap on yes do
    // nothing.
    const auto slider = std::exchange(goalController, nullptr);
    const int seconds = minutes * 60;
    // Id and seconds are copied, as another Setup may change the members before the answer comes.
    const auto onSaved = [slider, id = mChildId, seconds] {
        StoreGoal(id, seconds);
        // After StoreGoal, because the slider reads its value from the child's record.
        if (slider) slider->OnGoalAnswered(id);
        LocalData::userTable().RefreshTable(
            [slider](TableState) {
                if (slider) slider->onGoalSaved();
            },
            true);
    };
    ReadingHistoryEndpoint::SetDailyGoal(child, seconds, onSaved,
                                         [slider, id = mChildId](const std::string&, Model::ErrorCode) {
                                             // The record was not changed, so this returns the
                                             // slider to the old goal.
                                             if (slider) slider->OnGoalAnswered(id);
                                         });
    if (auto* window = GetObject().Get<AnimatedScreen>()) window->Hide();
}

void GoalConfirmController::OnCancel() {
    if (const auto slider = std::exchange(goalController, nullptr)) slider->ResetSliderValue();
}
