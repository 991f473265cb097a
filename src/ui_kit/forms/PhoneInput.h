#pragma once

#include <optional>

#include "scene/Component.h"
#include "ui_kit/forms/CountryInfo.h"

class Dropdown;
class TextInput;

// A list of countries beside a field for the national number.
class PhoneInput : public Component {
public:
    static constexpr int MaxLength = 12;

    static std::optional<std::string> defaultCountryCode;  // the device's region unless set
    // The last choice in any phone field; it decides which numbers are valid.
    static std::optional<CountryInfo> selectedCountryInfo;

    void Describe(Fields& f) override;

    static std::optional<std::string> PhoneValidatorPrefix();  // the pattern of its national numbers
    static std::optional<std::string> SelectedCountryId();
    static std::string GetNumbers(std::string_view text);  // without all that is no number

    std::string GetPhoneNumber() const;  // "+447400123456"
    void InitField();

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void GenerateDynamicValues();
    void OnDropdownValueChanged(int index);
    void OnValueChanged(std::string text);
    void SelectCountry();

    Ref<TextInput> mPhoneNumberInput;
    Ref<Dropdown> mCountryDrowpdownInput;
};
