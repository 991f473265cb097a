/*
 * Pairs a country dropdown with a text input and keeps the text down to the numbers of a national
 * phone number. Creation fills the dropdown and presets a country; a later choice clears the
 * number and goes through SelectCountry, which stores the country in a static that all instances
 * share. The dial code, the clean-up of typed text and the validation pattern are read from that
 * static, so a selection in one phone field counts for the others too.
 */
#include "ui_kit/forms/PhoneInput.h"

#include "base/Culture.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Unicode.h"
#include "base/Utf16.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Dropdown.h"
#include "ui/TextInput.h"
#include "ui_kit/forms/FormController.h"

REGISTER_COMPONENT(PhoneInput);

std::optional<std::string> PhoneInput::defaultCountryCode;
std::optional<CountryInfo> PhoneInput::selectedCountryInfo;

namespace {

std::shared_ptr<Sprite> FindFlag(const CountryInfo& country) {
    const std::string path = "countries/flags/" + country.id + ".png";
    // A country "GB" looks for "countries/flags/GB.png"; with no such file its option simply has
    // no flag.
    return Files::Exists(Folders::FindAsset(path)) ? Sprite::Find(path) : nullptr;
}

}  // namespace

void PhoneInput::Describe(Fields& f) {
    Component::Describe(f);
    f("phoneNumberInput", mPhoneNumberInput)("countryDropdown", mCountryDrowpdownInput);
    f.Value("phoneNumber", &PhoneInput::GetPhoneNumber).Operation("InitField", &PhoneInput::InitField);
}

std::optional<std::string> PhoneInput::PhoneValidatorPrefix() {
    return selectedCountryInfo ? selectedCountryInfo->generalDesc.nationalNumberPattern : std::nullopt;
}

std::optional<std::string> PhoneInput::SelectedCountryId() {
    return selectedCountryInfo ? std::optional(selectedCountryInfo->id) : std::nullopt;
}

std::string PhoneInput::GetNumbers(std::string_view text) { return Unicode::Filter(text, Unicode::IsNumber); }

std::string PhoneInput::GetPhoneNumber() const {
    if (!mPhoneNumberInput) return "";
    return (selectedCountryInfo ? "+" + selectedCountryInfo->countryCode : "") + mPhoneNumberInput->GetText();
}

void PhoneInput::OnCreate() {
    if (mPhoneNumberInput) mPhoneNumberInput->onValueChanged.Add(this, &PhoneInput::OnValueChanged);
    if (!mCountryDrowpdownInput) return;
    mCountryDrowpdownInput->onValueChanged.Add(this, &PhoneInput::OnDropdownValueChanged);
    GenerateDynamicValues();
}

void PhoneInput::GenerateDynamicValues() {
    // Filled only while unset, so a code assigned earlier wins and later instances reuse this one.
    // "AQ" serves when the system gives no region.
    if (!defaultCountryCode) defaultCountryCode = Culture::GetSystemRegion().value_or("AQ");
    std::vector<Dropdown::Option> options;
    for (const CountryInfo& country : CountryInfos::GetPacked()) {
        options.push_back({country.id + " +" + country.countryCode, FindFlag(country), country.id});
    }
    mCountryDrowpdownInput->SetOptions(options);

    // The options stand in the order of the packed countries, so the position found is also the
    // dropdown's index. A code that matches none leaves the dropdown as it is.
    const auto preset =
        std::ranges::find(options, Unicode::ToUpper(*defaultCountryCode), &Dropdown::Option::value);
    if (preset == options.end()) return;
    mCountryDrowpdownInput->SetValueSilently(static_cast<int>(preset - options.begin()));
    // The silent change does not go through OnDropdownValueChanged, so the country is stored by
    // hand.
    SelectCountry();
}

// A form empties it at its own opening, and may hide it for a while in between.
void PhoneInput::OnEnable() { GetObject().GetAbove<FormController>() ? SelectCountry() : InitField(); }

void PhoneInput::InitField() {
    if (mPhoneNumberInput) mPhoneNumberInput->Clear();
    if (mCountryDrowpdownInput) mCountryDrowpdownInput->SetValue(0);
    // Also when the list stood there already: another field may have chosen another country since.
    SelectCountry();
}

void PhoneInput::OnDropdownValueChanged(int) {
    if (mPhoneNumberInput) mPhoneNumberInput->Clear();
    SelectCountry();
}

void PhoneInput::SelectCountry() {
    if (!mCountryDrowpdownInput) return;
    const auto& countries = CountryInfos::GetPacked();
    const auto country =
        std::ranges::find(countries, mCountryDrowpdownInput->GetChosen().value, &CountryInfo::id);
    // An unknown id keeps the earlier selection and placeholder.
    if (country == countries.end()) return;
    selectedCountryInfo = *country;
    if (Text* placeholder = mPhoneNumberInput ? mPhoneNumberInput->GetPlaceholder() : nullptr) {
        placeholder->SetText(country->generalDesc.exampleNumber);
    }
}

void PhoneInput::OnValueChanged(std::string text) {
    const CountryInfo country = selectedCountryInfo.value_or(CountryInfo());
    const std::string dialCode = "+" + country.countryCode;  // pasted with the number, or typed before it
    // With the dial code "+44", the texts "", "+" and "+4" are left alone, or the code could never
    // be typed. The complete "+44" goes on and is removed below.
    if (text != dialCode && dialCode.starts_with(text)) return;
    // Everything up to the end of the code goes: "+447400 123456" becomes "7400 123456", and the
    // filter then takes out the space.
    if (const auto place = text.find(dialCode); place != std::string::npos)
        text.erase(0, place + dialCode.size());
    const std::string digits = GetNumbers(text);
    // A leading trunk prefix does not count towards the limit: with the prefix "0", 13 digits fit
    // instead of 12. An empty prefix adds nothing.
    const std::size_t prefixLength = digits.starts_with(country.trunkPrefix) ? country.trunkPrefix.size() : 0;
    const std::u16string number = ToUtf16(digits).substr(0, MaxLength + prefixLength);
    // Taken before the text is replaced. The new caret is the count of numbers to the left of the
    // old one: "74-00" with the caret after the dash leaves "74", so it moves to 2.
    const auto beforeCaret = ToUtf16(text).substr(0, static_cast<std::size_t>(mPhoneNumberInput->GetCaret()));
    mPhoneNumberInput->SetTextSilently(ToUtf8(number));
    mPhoneNumberInput->SetCaret(static_cast<int>(ToUtf16(GetNumbers(ToUtf8(beforeCaret))).size()));
}
