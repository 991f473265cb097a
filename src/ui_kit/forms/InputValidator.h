#pragma once

#include "scene/Component.h"

class Text;
class TextInput;

// Judges the text of a field, shows the verdict and tells its form. By itself it only asks for some text.
class InputValidator : public Component {
public:
    enum class FieldType {
        Normal,
        Name,
        Username,
        Password,
        Email,
        School,
        Age,
        UsernameEmail,
        Year,
        PhoneNumber,
        Country,
        City,
        Address,
        ZipCode
    };
    enum class ErrorType { WrongFormat, Mismatch };

    Event<bool> EventValidated;  // not raised for an empty field that may not be empty

    void Describe(Fields& f) override;

    const std::string& GetValue() const { return mValue; }  // of the last validation, as these two
    bool IsValid() const { return mIsValid; }
    const std::string& GetErrorText() const { return mErrorText; }
    FieldType GetType() const { return mType; }
    void SetType(FieldType type) { mType = type; }

    void ValidateField();  // the field's text
    void ValidateField(std::string value) { ValidateField(value, true); }
    virtual void ValidateField(const std::string& value, bool showsError);
    virtual bool ValidateString(const std::string& value) const { return !value.empty(); }
    virtual std::string GetErrorText(ErrorType type) const;

    virtual void ShowError();
    virtual void HideError();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override { mIsValid = false; }

    TextInput* GetInputField() const { return mInputField.Get(); }
    void ShowIcons(bool showsValid, bool showsInvalid);

private:
    void Tint(Color color);
    void ShowVerdict();

    Ref<TextInput> mInputField;  // that of its object unless set
    FieldType mType = FieldType::Normal;
    Ref<InputValidator> mConnectedField;  // whose text this one must repeat
    Color mColorNormal;
    Color mColorValid;
    Color mColorInvalid{1, 0, 0, 1};
    Ref<SceneObject> mIconValid;
    Ref<SceneObject> mIconInvalid;
    Ref<SceneObject> mErrorRoot;
    Ref<Text> mTextError;
    std::string mErrorWrongFormat = "Wrong format!";
    std::string mErrorMismatch = "Wrong format!";

    std::string mValue;
    bool mIsValid = false;
    bool mIsVerdictDue = false;
    std::string mErrorText;
};

template <>
struct EnumNames<InputValidator::FieldType> {
    static constexpr std::array names{"Normal",  "Name", "Username",      "Password", "Email",
                                      "School",  "Age",  "UsernameEmail", "Year",     "PhoneNumber",
                                      "Country", "City", "Address",       "ZipCode"};
};
