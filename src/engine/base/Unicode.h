#pragma once

#include <string>
#include <string_view>

// Characters and letter case of every script.
namespace Unicode {

constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";  // some editors begin a file with it

bool IsLetter(char32_t character);
bool IsDigit(char32_t character);   // a decimal digit
bool IsNumber(char32_t character);  // also ½ and Ⅳ
bool IsSpace(char32_t character);

std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

// What is left of the text without the characters that `isKept` refuses.
std::string Filter(std::string_view text, bool (*isKept)(char32_t character));
std::string Trim(std::string_view text);

}  // namespace Unicode
