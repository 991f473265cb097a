/*
 * Switches an input between masked and plain content and keeps a label and two icons in step with
 * it. SetMasked does the switching for both ways in: each enabling masks the input, and a toggle
 * asks for the opposite of its present state. The rule of the validator on the input's object is
 * switched separately.
 */
#include "ui_kit/forms/PasswordInputToggler.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"
#include "ui/TextInput.h"
#include "ui_kit/forms/InputValidatorEx.h"

REGISTER_COMPONENT(PasswordInputToggler);

void PasswordInputToggler::Describe(Fields& f) {
    Component::Describe(f);
    f("passwordInputField", mPasswordInputField)("hideShowPasswordText", mHideShowPasswordText);
    f("showIcon", mShowIcon)("hideIcon", mHideIcon);
    f.Operation("TogglePasswordVisibility", &PasswordInputToggler::TogglePasswordVisibility);
    f.Operation("DisableValidation", &PasswordInputToggler::DisableValidation);
    f.Operation("EnableValidation", &PasswordInputToggler::EnableValidation);
}

void PasswordInputToggler::OnCreate() {
    if (!mPasswordInputField) mPasswordInputField = GetObject().GetAbove<TextInput>();
}

bool PasswordInputToggler::IsMasked() const {
    return mPasswordInputField && mPasswordInputField->GetContentType() == TextInput::ContentType::Password;
}

void PasswordInputToggler::TogglePasswordVisibility() {
    SetMasked(!IsMasked());
    if (mPasswordInputField) mPasswordInputField->Focus();
}

void PasswordInputToggler::SetMasked(bool isMasked) {
    using enum TextInput::ContentType;
    if (mPasswordInputField) mPasswordInputField->SetContentType(isMasked ? Password : Standard);
    if (mHideShowPasswordText) {
        // IsMasked is asked again instead of using the argument, so the label and icons follow the
        // input itself; with no input they show the unmasked state. The text names what the next
        // tap does: "show" while masked.
        mHideShowPasswordText->SetText(TranslationManager::GetTranslation(IsMasked() ? "show" : "hide"));
    }
    if (mShowIcon) mShowIcon->SetActive(IsMasked());
    if (mHideIcon) mHideIcon->SetActive(!IsMasked());
}

void PasswordInputToggler::SetRule(InputValidator::FieldType type) {
    auto* validator =
        mPasswordInputField ? mPasswordInputField->GetObject().Get<InputValidatorEx>() : nullptr;
    // Only the type changes; the last verdict stands until the next validation.
    if (validator) validator->SetType(type);
}
