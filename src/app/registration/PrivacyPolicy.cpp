/*
 * Lets the user go on only when both toggles are on: submitting then raises EventFinished with
 * true, and otherwise opens the error screen and raises nothing. Enabling clears both toggles, so
 * an acceptance given earlier has to be given again.
 */
#include "app/registration/PrivacyPolicy.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "ui/Button.h"
#include "ui/Toggle.h"

REGISTER_COMPONENT(PrivacyPolicy);

Event<bool> PrivacyPolicy::EventFinished;

void PrivacyPolicy::Describe(Fields& f) {
    Component::Describe(f);
    f("toggleAcceptPolicy", mToggleAcceptPolicy)("toggleAcceptTerms", mToggleAcceptTerms);
    f("buttonSubmit", mButtonSubmit)("modalError", mModalError);
}

void PrivacyPolicy::OnCreate() { mButtonSubmit->onClick.Add(this, &PrivacyPolicy::OnSubmit); }

void PrivacyPolicy::OnEnable() {
    mToggleAcceptPolicy->SetOn(false);
    mToggleAcceptTerms->SetOn(false);
}

void PrivacyPolicy::OnSubmit() {
    if (mToggleAcceptPolicy->IsOn() && mToggleAcceptTerms->IsOn()) return EventFinished(true);
    PresenterNavigator::OpenScreen(mModalError->GetName());
}
