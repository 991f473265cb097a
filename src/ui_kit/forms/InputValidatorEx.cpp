/*
 * Adds rules by field type, translated messages and a text colour to the base validator. Typing
 * leads to a silent check and puts the text back in its default colour, while a visible check
 * colours the text by the verdict. Both reach ValidateString through the base ValidateField, so a
 * rule added there holds for both. Changing the field type does not validate by itself; the next
 * check applies the new rule.
 */
#include "ui_kit/forms/InputValidatorEx.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/presenters/TextPresenter.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"
#include "ui/TextInput.h"
#include "ui_kit/forms/Validator.h"

REGISTER_COMPONENT(InputValidatorEx);

void InputValidatorEx::Describe(Fields& f) {
    InputValidator::Describe(f);
    f("allowEmptyField", mAllowEmptyField);
    f("colorTextDefault", mColorTextDefault)("colorTextInvalid", mColorTextInvalid);
    f.Operation("ValidateFieldForcedNotEmpty", &InputValidatorEx::ValidateFieldForcedNotEmpty);
}

void InputValidatorEx::TellNames(NameCheck& check) const {
    check.TextId(InputValidator::GetErrorText(ErrorType::WrongFormat));
    check.TextId(InputValidator::GetErrorText(ErrorType::Mismatch));
}

void InputValidatorEx::OnEnable() {
    InputValidator::OnEnable();
    // Enabling can happen many times, but the listener is added once. With no input the flag stays
    // unset, so a later enabling tries again.
    if (!GetInputField() || std::exchange(mFollowsTyping, true)) return;
    GetInputField()->onValueChanged.Add(this, &InputValidatorEx::OnTyped);
}

void InputValidatorEx::SetAllowsEmptyField(bool isAllowed) {
    mAllowEmptyField = isAllowed;
    // Only the verdict on empty text depends on this setting, so other text keeps the verdict it
    // has.
    if (GetInputField() && GetInputField()->GetText().empty()) ValidateField("", false);
}

// An earlier listener may have corrected what was typed, so the field itself is asked.
void InputValidatorEx::OnTyped(std::string) {
    SetTextColor(mColorTextDefault);
    // The colour is already set, so the base version is called directly; its call of
    // ValidateString still reaches the override below.
    InputValidator::ValidateField(GetInputField()->GetText(), false);
}

void InputValidatorEx::ValidateField(const std::string& value, bool showsError) {
    InputValidator::ValidateField(value, showsError);
    // Empty text gets the default colour even when it is invalid, just as the base class hides the
    // error for it.
    if (showsError) SetTextColor(IsValid() || value.empty() ? mColorTextDefault : mColorTextInvalid);
}

bool InputValidatorEx::IsAsStored(const std::string& value) const {
    const auto* presenter = GetObject().Get<TextPresenter>();
    // Empty text never counts as stored, so a cleared field has to meet the usual rule.
    return presenter && !value.empty() && value == presenter->GetPropertyText(presenter->textSource);
}

bool InputValidatorEx::ValidateString(const std::string& value) const {
    if ((mAllowEmptyField && value.empty()) || IsAsStored(value)) return true;
    switch (GetType()) {
        case FieldType::Name:
            return Validator::ValidateName(value);
        case FieldType::Username:
            return Validator::ValidateUsername(value);
        case FieldType::Password:
            return Validator::ValidatePassword(value);
        case FieldType::Email:
            return Validator::ValidateEmail(value);
        case FieldType::School:
            return Validator::ValidateSchool(value);
        case FieldType::Age:
            return Validator::ValidateAge(value);
        case FieldType::UsernameEmail:
            return Validator::ValidateEmailOrUsername(value);
        case FieldType::PhoneNumber:
            return Validator::ValidatePhoneNumber(value);
        // Types without a case here, such as Normal or Year, accept whatever is typed, even
        // nothing, unlike the rule of the base class.
        default:
            return true;
    }
}

std::string InputValidatorEx::GetErrorText(ErrorType type) const {
    return TranslationManager::GetTranslation(InputValidator::GetErrorText(type));
}

void InputValidatorEx::SetTextColor(Color color) {
    if (Text* label = GetInputField() ? GetInputField()->GetLabel() : nullptr) label->SetColor(color);
}
