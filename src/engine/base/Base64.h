#pragma once

#include <optional>
#include <string>
#include <string_view>

// Bytes as text and back. Reading answers nothing when the text is not wholly of that form.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string text);  // in the memory that it is given

std::string ToHex(std::string_view bytes);  // lower case
std::optional<std::string> FromHex(std::string_view text);
