#pragma once

#include <string_view>

// Whether a typed value has an acceptable form. Fields and the requests that they feed ask the same rules.
namespace Validator {

bool ValidateEmail(std::string_view value);  // holds an address anywhere
bool ValidateUsername(std::string_view value);
bool ValidateEmailOrUsername(std::string_view value);
bool ValidateName(std::string_view value);
bool ValidatePassword(std::string_view value);
bool ValidatePhoneNumber(std::string_view value);  // a national number of the country that was chosen last
// The prefix is written at home and left out after the dial code.
std::string_view WithoutTrunkPrefix(std::string_view phoneNumber);
bool ValidateAge(std::string_view value);
bool ValidateBirthYear(std::string_view value);
bool ValidateSchool(std::string_view value);
bool ValidateAccessCode(std::string_view value);

}  // namespace Validator
