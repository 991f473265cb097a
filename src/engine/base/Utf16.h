#pragma once

#include <string>
#include <string_view>

// Texts are UTF-8. Where lengths and indexes count UTF-16 units, they are converted first. What is no valid
// text becomes U+FFFD.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view units);
