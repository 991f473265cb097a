/*
 * Checks typed text, mostly with patterns that are built at first use and then kept. Phone numbers
 * also depend on the country selected in the phone input, and birth years on the clock, so the
 * same text may pass now and fail later. For a phone number the trunk prefix is settled first, and
 * what remains is matched against the national patterns.
 */
#include "ui_kit/forms/Validator.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Numbers.h"
#include "base/Regex.h"
#include "base/Unicode.h"
#include "base/Utf16.h"
#include "ui_kit/forms/PhoneInput.h"

namespace {

bool HasQuote(std::string_view value) { return value.find('"') != std::string_view::npos; }
bool IsBlank(std::string_view value) { return Unicode::Trim(value).empty(); }

// Both ends are included, and text that does not parse as an integer fails.
bool IsBetween(std::string_view value, int least, int most) {
    const auto number = Numbers::ParseInteger(value);
    return number && *number >= least && *number <= most;
}

// Any country with the same dial code will do: whoever looks for +1 finds Antigua before the US.
bool IsNationalNumber(std::string_view value) {
    if (IsBlank(value)) return false;
    // Separators don't count: "(06) 12-34" is checked as "061234".
    const std::string digits = Unicode::Filter(value, Unicode::IsDigit);
    // With the country patterns switched off only the length counts, and it must stay below the
    // maximum.
    if (!PhoneInput::PhoneValidatorPrefix()) return std::ssize(ToUtf16(digits)) < PhoneInput::MaxLength;
    return std::ranges::any_of(CountryInfos::GetPacked(), [&](const CountryInfo& country) {
        // The group makes both anchors hold for every alternative in the country's pattern;
        // without it "^" would bind only the first and "$" only the last.
        return country.countryCode == PhoneInput::selectedCountryInfo->countryCode &&
               Regex("^(?:" + country.generalDesc.nationalNumberPattern.value_or("") + ")$").IsIn(digits);
    });
}

}  // namespace

bool Validator::ValidateEmail(std::string_view value) {
    static const Regex address(
        R"re((?:[A-Za-z0-9!#$%&'*+/=?^_`{|}~-]+(?:\.[A-Za-z0-9!#$%&'*+/=?^_`{|}~-]+)*)re"
        R"re(|"(?:[\x01-\x08\x0b\x0c\x0e-\x1f\x21\x23-\x5b\x5d-\x7f]|\\[\x01-\x09\x0b\x0c\x0e-\x7f])*"))re"
        R"re(@(?:(?:[A-Za-z0-9](?:[A-Za-z0-9-]*[A-Za-z0-9])?\.)+[A-Za-z0-9](?:[A-Za-z0-9-]*[A-Za-z0-9])?)re"
        R"re(|\[(?:(?:25[0-5]|2[0-4][0-9]|[01]?[0-9][0-9]?)\.){3})re"
        R"re((?:25[0-5]|2[0-4][0-9]|[01]?[0-9][0-9]?|[A-Za-z0-9-]*[A-Za-z0-9]:)re"
        R"re((?:[\x01-\x08\x0b\x0c\x0e-\x1f\x21-\x5a\x53-\x7f]|\\[\x01-\x09\x0b\x0c\x0e-\x7f])+)\]))re");
    return address.IsIn(value);
}

bool Validator::ValidateUsername(std::string_view value) {
    static const Regex username("^[a-zA-Z0-9._-]{6,}$");
    return username.IsIn(value);
}

bool Validator::ValidateEmailOrUsername(std::string_view value) {
    return ValidateEmail(value) || ValidateUsername(value);
}

bool Validator::ValidateName(std::string_view value) {
    static const Regex name(R"(^[a-zA-Z0-9À-ÿűőŰŐ\-\' ]{2,}$)");
    // The pattern accepts spaces, so two of them would pass as a name without the test for blanks.
    return !IsBlank(value) && name.IsIn(value);
}

bool Validator::ValidatePassword(std::string_view value) {
    // The lookaheads ask for a small letter, a capital and a digit in whatever order, ahead of a
    // run of at least six permitted characters up to the end.
    static const Regex password(
        R"((?=.*[a-z])(?=.*[A-Z])(?=.*[0-9])[a-zA-ZÀ-ÿűőŰŐ0-9\.\!\@\$\&\:\,\?\-_\;\%\=\+]{6,}$)");
    return value.find_first_of("\"/") == std::string_view::npos && password.IsIn(value);
}

bool Validator::ValidatePhoneNumber(std::string_view value) {
    return IsNationalNumber(WithoutTrunkPrefix(value));
}

// In a few countries a 0 belongs to the number itself.
std::string_view Validator::WithoutTrunkPrefix(std::string_view value) {
    // Without a selected country the prefix is empty, and the value comes back unchanged.
    const std::string prefix = PhoneInput::selectedCountryInfo.value_or(CountryInfo()).trunkPrefix;
    // The number as typed has precedence. With the prefix "0", "0612" stays whole if it is valid
    // so; otherwise it becomes "612", but only if that is valid. The result is a view into the
    // caller's text and must not outlive it.
    if (!value.starts_with(prefix) || IsNationalNumber(value)) return value;
    const std::string_view number = value.substr(prefix.size());
    return IsNationalNumber(number) ? number : value;
}

bool Validator::ValidateAge(std::string_view value) { return IsBetween(value, 1, 18); }

bool Validator::ValidateBirthYear(std::string_view value) {
    // The upper end moves with the current year.
    return IsBetween(value, 2000, Clock::GetNow().GetParts().year);
}

bool Validator::ValidateSchool(std::string_view value) {
    // Counts UTF-16 units, not bytes: "é" counts once, and a character outside the basic plane
    // twice.
    return ToUtf16(value).size() >= 6 && !HasQuote(value);
}

bool Validator::ValidateAccessCode(std::string_view value) { return ValidateSchool(value); }
