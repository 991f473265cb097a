#pragma once

#include "screens/framework/NameCheck.h"
#include "ui_kit/forms/InputValidator.h"

// The validator of the account forms: it judges by the rule of its field's type, silently at every keystroke
// and visibly when the edit ends. Its error messages are text ids.
class InputValidatorEx : public InputValidator, public INameHolder {
public:
    using InputValidator::GetErrorText;
    using InputValidator::ValidateField;

    void Describe(Fields& f) override;
    void TellNames(NameCheck& check) const override;

    bool AllowsEmptyField() const { return mAllowEmptyField; }
    void SetAllowsEmptyField(bool isAllowed);

    void ValidateField(const std::string& value, bool showsError) override;
    bool ValidateString(const std::string& value) const override;
    std::string GetErrorText(ErrorType type) const override;
    // Makes an empty field show the error of its rule.
    void ValidateFieldForcedNotEmpty() { ValidateField(" "); }

protected:
    void OnEnable() override;

private:
    // The rules are for what is typed: a name that the service already has may stay as it is.
    bool IsAsStored(const std::string& value) const;
    void OnTyped(std::string text);
    void SetTextColor(Color color);

    bool mAllowEmptyField = false;
    Color mColorTextDefault{0.19215687f, 0.09803922f, 0.58431375f, 1};
    Color mColorTextInvalid{0.92156863f, 0, 0.3372549f, 1};
    bool mFollowsTyping = false;
};
