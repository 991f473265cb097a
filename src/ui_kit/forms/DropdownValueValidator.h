/*
 * Plugs a dropdown into the checks for text input by overriding what decides validity, so the
 * string that comes with a check is ignored. Disabling the object clears its error marks.
 */
#pragma once

#include "ui_kit/forms/InputValidator.h"

class Dropdown;

// The validator of a dropdown whose option 0 says that nothing is chosen.
class DropdownValueValidator : public InputValidator {
public:
    using InputValidator::GetErrorText;

    void Describe(Fields& f) override;

    bool IsChosen() const;
    // While the flag is true, option 0 fails; when it is false, every state of the dropdown
    // passes.
    bool ValidateString(const std::string&) const override { return !mUseDefaultValue || IsChosen(); }
    std::string GetErrorText(ErrorType type) const override;
    void HideError() override { ShowIcons(false, false); }

    void ForceValidate();
    void DropdownValueChanged(int index);
    void ResetError();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override { ResetError(); }

private:
    void Judge(const std::string& value);

    // ResetError gives this one its normal colour back; Judge finds its labels by name instead.
    Ref<Text> mLabel;
    Ref<Dropdown> mDropdown;  // that of its object unless set
    Ref<SceneObject> mErrorObject;
    bool mUseDefaultValue = true;
    Color mLabelColor{0, 0, 0, 1};
    Color mLabelColorInvalid{1, 0, 0, 1};
};
