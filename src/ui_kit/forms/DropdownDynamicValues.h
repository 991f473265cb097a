#pragma once

#include <optional>

#include "data_model/Record.h"
#include "scene/Component.h"

class Dropdown;
class Text;
namespace Model {
struct Country;
}

// Fills the dropdown of its object with years of birth, or with the dial codes of the server's countries.
class DropdownDynamicValues : public Component {
public:
    enum class ValueType { BirthYear, CountryCode };

    void Describe(Fields& f) override;

    static void ApplyValues(Dropdown& dropdown, const std::vector<std::string>& values);
    // "GB", for an option of the list of countries that was filled last.
    static std::optional<std::string> GetCountryCodeByIndex(int index);

    void OnValueChanged(int index);  // shortens the caption
    void ApplyCountryCodeValues(const Records<Model::Country>& countries);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void ApplyBirthYears();
    void OnLanguageChanged();
    void Apply(const std::vector<std::string>& values);

    ValueType mType = ValueType::BirthYear;
    Ref<Text> mCaptionText;
    bool mCanControllCaptionText = false;
    Ref<Dropdown> mDropdown;
};

template <>
struct EnumNames<DropdownDynamicValues::ValueType> {
    static constexpr std::array names{"BirthYear", "CountryCode"};
};
