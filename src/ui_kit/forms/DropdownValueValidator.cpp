/*
 * Judges a dropdown by whether an option above 0 is chosen, and shows the outcome through icons,
 * an error object and label colours. A change of value and ForceValidate both lead to Judge, which
 * hands a string to the base class, but the verdict comes from the dropdown itself. ResetError
 * takes the error marks away without judging again.
 */
#include "ui_kit/forms/DropdownValueValidator.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"
#include "ui/Dropdown.h"
#include "ui_kit/forms/FormControllerEx.h"

REGISTER_COMPONENT(DropdownValueValidator);

void DropdownValueValidator::Describe(Fields& f) {
    InputValidator::Describe(f);
    f("label", mLabel)("dropdown", mDropdown)("errorObject", mErrorObject)("useDefaultValue",
                                                                           mUseDefaultValue);
    f("labelColor", mLabelColor)("labelColorInvalid", mLabelColorInvalid);
    f.Operation("ForceValidate", &DropdownValueValidator::ForceValidate);
    f.Operation("ResetError", &DropdownValueValidator::ResetError);
}

void DropdownValueValidator::OnCreate() {
    if (!mDropdown) mDropdown = GetObject().Get<Dropdown>();
}

void DropdownValueValidator::OnStart() {
    if (mDropdown) mDropdown->onValueChanged.Add(this, &DropdownValueValidator::DropdownValueChanged);
    // The event belongs to the class and not to one form, so a reset that any form announces
    // clears the marks here.
    FormControllerEx::mResetFieldsFinished.Add(this, &DropdownValueValidator::ResetError);
}

void DropdownValueValidator::OnEnable() {
    // The order matters: the check brings the field's validity up to date but also shows its
    // marks, and ResetError then hides the icons and the error object, so an untouched field
    // doesn't open with them.
    ForceValidate();
    ResetError();
}

bool DropdownValueValidator::IsChosen() const { return mDropdown && mDropdown->GetValue() > 0; }

std::string DropdownValueValidator::GetErrorText(ErrorType type) const {
    return TranslationManager::GetTranslation(type == ErrorType::WrongFormat ? "input_error_mismatch"
                                              : type == ErrorType::Mismatch
                                                  ? "input_error_mismatch_mismatch"
                                                  : "unknown_error_exclamation_mark");
}

void DropdownValueValidator::ForceValidate() {
    // The index serves only as some text to pass on; ValidateString doesn't read it.
    if (mDropdown) Judge(std::to_string(mDropdown->GetValue()));
}

void DropdownValueValidator::DropdownValueChanged(int) { Judge(mDropdown->GetChosen().text); }

void DropdownValueValidator::Judge(const std::string& value) {
    ValidateField(value, false);
    ShowIcons(false, !IsChosen());
    if (mErrorObject) mErrorObject->SetActive(!IsChosen());
    // The labels are looked up at each judgement, since a floating title is destroyed and copied
    // anew. Only direct children are searched.
    for (const SceneObject* child : GetObject().GetChildren()) {
        Text* text = child->GetName().starts_with("Label") ? child->Get<Text>() : nullptr;
        if (text) text->SetColor(IsChosen() ? mLabelColor : mLabelColorInvalid);
    }
}

void DropdownValueValidator::ResetError() {
    HideError();
    if (mErrorObject) mErrorObject->SetActive(false);
    if (mLabel) mLabel->SetColor(mLabelColor);
}
