/*
 * Checks the form rules as plain functions from a text to a yes or no, without a scene. The rules
 * also depend on shared state, namely the clock's date and the country chosen in PhoneInput, so
 * each test sets what it needs before calling them.
 */
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/Folders.h"
#include "ui_kit/forms/PhoneInput.h"
#include "ui_kit/forms/Validator.h"

using namespace Validator;

TEST(ValidatorTest, Rules) {
    // The latest birth year accepted below, 2026, is the year of this date; the system's date is
    // put back at the end.
    Clock::SetDate(DateTime::FromDate(2026, 6, 1));
    PhoneInput::selectedCountryInfo.reset();
    // 4294967303 is 2^32 + 7 and would pass as 7 if it wrapped to 32 bits. A school's length is
    // not counted in bytes: three emoji and the refused four-character name are 12 bytes each, but
    // the emoji make six UTF-16 units and the name four.
    const struct {
        bool (*rule)(std::string_view);
        std::vector<std::string> valid, invalid;
    } rules[] = {
        {ValidateEmail,
         {"a@b.c", "write to a@b.org soon", "a@[10.0.0.1]", "\"a@\"@b.c"},
         {"", "a@host", "@b.c"}},
        {ValidateUsername, {"abc_de", "abc.de\n"}, {"abcde", "abc de f", "abcdef\"", "abcdeé"}},
        {ValidateEmailOrUsername, {"reader_01", "a@b.c"}, {"a@b"}},
        {ValidateName, {"Al", "Zoë O'Ső-Li"}, {"A", "   ", "Ann!", "小明"}},
        {ValidatePassword,
         {"Abcde1", "#Abcde1", "my Abcdé1"},
         {"abcdef1", "Abcd1", "Abcde1#", "/Abcde1", "A abcde1"}},
        {ValidateAge, {"1", "18", " 7 ", "+7"}, {"0", "19", "seven", "7.0", "4294967303"}},
        {ValidateBirthYear, {"2000", "2026"}, {"1999", "2027", ""}},
        {ValidateSchool, {"第一实验小学", "😀😀😀"}, {"第一小学", "abcde\""}},
        {ValidateAccessCode, {"THEO07"}, {"THEO7"}},
        {ValidatePhoneNumber, {"12345678901", "+44 (0) 123", "abc"}, {"123456789012", "   "}},
    };
    for (const auto& [rule, valid, invalid] : rules) {
        for (const std::string& text : valid) EXPECT_TRUE(rule(text)) << text;
        for (const std::string& text : invalid) EXPECT_FALSE(rule(text)) << text;
    }
    Clock::UseSystemDate();
}

TEST(ValidatorTest, EveryCountryTakesItsOwnExampleNumber) {
    Folders::SetAssets("assets");
    // The end of this test takes the front entry for China, so it stops here if the order differs.
    ASSERT_EQ(CountryInfos::GetPacked().front().id, "CN");
    for (const CountryInfo& country : CountryInfos::GetPacked()) {
        PhoneInput::selectedCountryInfo = country;
        EXPECT_TRUE(ValidatePhoneNumber(country.generalDesc.exampleNumber)) << country.id;
        EXPECT_TRUE(ValidatePhoneNumber(country.trunkPrefix + country.generalDesc.exampleNumber))
            << country.id;
        EXPECT_FALSE(ValidatePhoneNumber("1")) << country.id;
    }
    // The choice stays set after this test, which is why Rules clears it before trying numbers
    // without a country.
    PhoneInput::selectedCountryInfo = CountryInfos::GetPacked().front();
    for (const std::string abroad : {"07700900123", "7700900123", "2015550123", "612345678"})
        EXPECT_FALSE(ValidatePhoneNumber(abroad)) << abroad << ", while China is still chosen";
}
