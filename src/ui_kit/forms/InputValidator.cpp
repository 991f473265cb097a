/*
 * Turns the text of an input into a verdict, shows it through icons, a tint and an error object,
 * and raises EventValidated. The end of an edit validates visibly; enabling validates silently, so
 * a prefilled field has a verdict but no error on it. ValidateString is the replaceable rule,
 * while ValidateField stores the value and result that the getters and a connected validator read
 * later. A visible verdict is held back while the pointer is down, and OnFrame tries it again.
 */
#include "ui_kit/forms/InputValidator.h"

#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Pointer.h"
#include "ui/TextInput.h"

REGISTER_COMPONENT(InputValidator);

void InputValidator::Describe(Fields& f) {
    Component::Describe(f);
    f("inputField", mInputField)("type", mType)("connectedField", mConnectedField);
    f("colorNormal", mColorNormal)("colorValid", mColorValid)("colorInvalid", mColorInvalid);
    f("iconValid", mIconValid)("iconInvalid", mIconInvalid)("errorRoot", mErrorRoot)("textError", mTextError);
    f("errorWrongFormat", mErrorWrongFormat)("errorMismatch", mErrorMismatch);
    f.Value("isValid", &InputValidator::IsValid);
    f.Operation("ValidateField", static_cast<void (InputValidator::*)()>(&InputValidator::ValidateField));
    f.Operation("ShowError", &InputValidator::ShowError).Operation("HideError", &InputValidator::HideError);
}

void InputValidator::OnCreate() {
    if (!mInputField) mInputField = GetObject().Get<TextInput>();
}

void InputValidator::OnStart() {
    if (mInputField) mInputField->onEndEdit.Add(*this, [this](std::string text) { ValidateField(text); });
}

void InputValidator::OnEnable() {
    if (mInputField) ValidateField(mInputField->GetText(), false);
}

void InputValidator::OnFrame() {
    if (mIsVerdictDue) ShowVerdict();
}

void InputValidator::ValidateField() {
    if (mInputField) ValidateField(mInputField->GetText());
}

void InputValidator::ValidateField(const std::string& value, bool showsError) {
    mValue = value;
    mIsValid = ValidateString(value);
    // Empty text that fails the rule clears the display and stops here, so listeners hear nothing
    // of it. Empty text that passes goes on to the comparison below.
    if (value.empty()) {
        HideError();
        if (!mIsValid) return;
    }
    if (!mIsValid) {
        mErrorText = GetErrorText(ErrorType::WrongFormat);
    } else if (mConnectedField && mInputField && !mConnectedField->mValue.empty()) {
        // The other side is what the connected validator last judged: "abc1" there and "abc2" here
        // is a mismatch. While that value is empty there is nothing to repeat, and the comparison
        // is skipped.
        mIsValid = mConnectedField->mValue == mInputField->GetText();
        if (!mIsValid) mErrorText = GetErrorText(ErrorType::Mismatch);
    }
    showsError ? ShowVerdict() : HideError();
    // Raised after silent validations too, so listeners also learn of verdicts that are not shown.
    EventValidated(mIsValid);
}

std::string InputValidator::GetErrorText(ErrorType type) const {
    if (type == ErrorType::WrongFormat) return mErrorWrongFormat;
    return type == ErrorType::Mismatch ? mErrorMismatch : "Unknown Error!";
}

// An error moves what is below it. The press that ends the typing would miss its button, so the error waits
// for the release.
void InputValidator::ShowVerdict() {
    mIsVerdictDue = Pointer::IsDown();
    if (mIsVerdictDue) return;
    ShowIcons(mIsValid, !mIsValid);
    Tint(mIsValid ? mColorValid : mColorInvalid);
    if (mErrorRoot) mErrorRoot->SetActive(!mIsValid);
    if (mTextError) mTextError->SetText(mErrorText);
}

void InputValidator::ShowError() {
    ShowIcons(false, true);
    Tint(mIsValid ? mColorValid : mColorInvalid);
}

void InputValidator::HideError() {
    // Drops a verdict that still waits for the release; otherwise OnFrame would bring the error
    // back later.
    mIsVerdictDue = false;
    ShowIcons(false, false);
    Tint(mColorNormal);
    if (mErrorRoot) mErrorRoot->SetActive(false);
}

void InputValidator::ShowIcons(bool showsValid, bool showsInvalid) {
    if (mIconValid) mIconValid->SetActive(showsValid);
    if (mIconInvalid) mIconInvalid->SetActive(showsInvalid);
}

void InputValidator::Tint(Color color) {
    if (Image* ground = mInputField ? mInputField->GetObject().Get<Image>() : nullptr)
        ground->SetColor(color);
}
