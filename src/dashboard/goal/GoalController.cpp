/*
 * Shows the target child's daily goal in minutes and turns a released slider into a question.
 * Dragging changes only the text. Letting go hands child, minutes and this controller to the
 * confirmation window, which later calls ResetSliderValue or OnGoalAnswered, and both read the
 * goal from the record again.
 */
#include "dashboard/goal/GoalController.h"

#include "base/Numbers.h"
#include "dashboard/goal/GoalConfirmController.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/translation/Wording.h"
#include "session/DashboardChild.h"
#include "session/Users.h"
#include "text/Text.h"
#include "ui/Slider.h"

REGISTER_COMPONENT(GoalController);

void GoalController::Describe(Fields& f) {
    Component::Describe(f);
    f("dailyGoalText", dailyGoalText)("dailyGoalSlider", dailyGoalSlider)("onGoalSaved", onGoalSaved);
    f.Operation("OnDailyGoalSliderChange", &GoalController::OnDailyGoalSliderChange);
    f.Operation("OnDailyGoalSliderDragEnd", &GoalController::OnDailyGoalSliderDragEnd);
    // No presenter holds the slider: figures that arrive late would pull it from under the finger.
    f.Operation("OnPresenterScreenLoaded", &GoalController::ResetSliderValue);
}

void GoalController::OnDailyGoalSliderChange() { ShowMinutes(dailyGoalSlider->GetValue()); }

void GoalController::ShowMinutes(float minutes) {
    dailyGoalText->SetText(Wording::Fill("goal_minutes", {Numbers::ToText(minutes)}));
}

void GoalController::OnDailyGoalSliderDragEnd(float sliderValue) {
    const PresenterScreen* window = PresenterNavigator::GetPresenterScreen("DailyGoalConfirm");
    auto* confirmation = window ? window->GetObject().Get<GoalConfirmController>() : nullptr;
    // Without the window nothing is asked and nothing is sent.
    if (!confirmation) return;
    // Setup comes before the screen opens, so that the question already names the new minutes.
    confirmation->Setup(mChildId, Numbers::Round(sliderValue), *this);
    PresenterNavigator::OpenScreen(window->GetName());
}

void GoalController::OnGoalAnswered(const std::string& childId) {
    // An answer about a child who is no longer shown must not move this slider.
    if (childId == mChildId) ResetSliderValue();
}

void GoalController::ResetSliderValue() {
    const auto child = Users::AsChild(DashboardChild::GetTarget());
    if (!child) return;
    mChildId = child->GetId();
    // The goal is kept in seconds, and whole minutes are shown: 1000 seconds give 16.
    const auto minutes = static_cast<float>(child->GetReadTimeGoal() / 60);
    dailyGoalSlider->SetValue(minutes);
    ShowMinutes(minutes);  // the slider may end before
}
