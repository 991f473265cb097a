/*
 * Remembers where a reading-level test was started from, and turns that and the active child into
 * a form and the screens to return to. The origin is shared by the whole program and stays until
 * the next selection, so GetChoice can be called repeatedly during a test.
 */
#include "assessments/reading_level/DetermineProperForm.h"

#include "data_model/providers/IConfigDataProvider.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "session/Users.h"

REGISTER_COMPONENT(DetermineProperForm);

namespace {

LevelTestLaunch::Origin latestOrigin;

}  // namespace

void DetermineProperForm::Describe(Fields& f) {
    Component::Describe(f);
    f.Operation("SelectProperTestForm", &DetermineProperForm::SelectFromDashboard);
    f.Operation("SelectProperTestFormLibrary", &DetermineProperForm::SelectFromLibrary);
}

void DetermineProperForm::OnCreate() { LevelTestLaunch::EventChooseForm.Add(*this, SelectProperTestForm); }

void DetermineProperForm::SelectProperTestForm(LevelTestLaunch::Origin origin) { latestOrigin = origin; }

// The form is looked up only now, so that no child gets the one that was chosen for another.
DetermineProperForm::Choice DetermineProperForm::GetChoice() {
    const std::string form = FindForm(Users::GetActiveChild());
    // Onboarding is tested first, so it wins if both flags are set.
    if (latestOrigin.isOnboarding) return {form, "TopicPickerReg", "Library"};
    if (latestOrigin.isLibrary) return {form, "Library", "Library"};
    return {form, "Dashboard", "Dashboard"};
}

std::string DetermineProperForm::FindForm(const Record<Model::Child>& child) {
    if (!child) return formIds.front();
    const int value = child->ability.value_or(child->age.value_or(0));
    const std::vector<int> steps = LocalData::configDataTable().GetIntArray(
        child->ability ? "lexile_score_to_form_steps" : "age_to_form_steps");
    std::size_t form = 0;
    // The last step below the value decides, so the steps must ascend. With steps 200, 500, 800, a
    // value of 500 passes only the first and gives the second form; 501 gives the third. Steps
    // beyond the number of forms are ignored, and without steps the first form is used.
    for (std::size_t i = 0; i < steps.size() && i + 1 < formIds.size(); ++i) {
        if (steps[i] < value) form = i + 1;
    }
    return formIds[form];
}
