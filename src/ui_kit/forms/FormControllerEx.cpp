/*
 * Puts two gates around the base form: selecting a field and submitting go through only while the
 * form's screen is the navigator's active one, and the form's validity is worked out from the
 * whole list of validators at once. A reset runs the base reset, raises the static event, copies
 * the button state and judges the form last.
 */
#include "ui_kit/forms/FormControllerEx.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "ui/Button.h"
#include "ui_kit/forms/DropdownValueValidator.h"
#include "ui_kit/forms/InputValidatorEx.h"

REGISTER_COMPONENT(FormControllerEx);

Event<> FormControllerEx::mResetFieldsFinished;

namespace {

// An empty reference passes, so it cannot block the form. A dropdown must be valid and also
// chosen.
bool Passes(const Ref<InputValidator>& validator) {
    if (!validator) return true;
    if (const auto* choice = dynamic_cast<DropdownValueValidator*>(validator.Get())) {
        return choice->IsValid() && choice->IsChosen();
    }
    const auto* text = dynamic_cast<InputValidatorEx*>(validator.Get());
    return validator->IsValid() || (text && text->AllowsEmptyField());
}

}  // namespace

void FormControllerEx::Describe(Fields& f) {
    FormController::Describe(f);
    f("screen", mScreen)("buttonSubmitAlt", mButtonSubmitAlt);
    f.Operation("Validate", &FormControllerEx::Validate);
}

void FormControllerEx::OnCreate() {
    if (!mScreen) mScreen = GetObject().GetAbove<PresenterScreen>();
}

void FormControllerEx::Reset() {
    FormController::Reset();
    mResetFieldsFinished();
    if (GetSubmitButton() && mButtonSubmitAlt) {
        mButtonSubmitAlt->SetInteractable(GetSubmitButton()->IsInteractable());
    }
    Validate();
}

void FormControllerEx::Validate() {
    // all_of is true for an empty list, so a form without validators is left alone rather than
    // reported as valid.
    if (!GetValidators().empty()) OnFieldValidated(std::ranges::all_of(GetValidators(), Passes));
}

bool FormControllerEx::IsOnTop() const {
    // With no navigator or no screen this is false, and Select and OnSubmit then do nothing.
    return PresenterNavigator::Instance && mScreen && PresenterNavigator::IsActiveScreen(*mScreen);
}

void FormControllerEx::Select(int index) {
    if (IsOnTop()) FormController::Select(index);
}

void FormControllerEx::OnSubmit() {
    if (IsOnTop()) FormController::OnSubmit();
}
