#pragma once

#include <string>
#include <string_view>

// Puts `replacement` wherever `wanted`, which isn't empty, stands in the text.
inline std::string ReplaceAll(std::string text, std::string_view wanted, std::string_view replacement) {
    for (auto place = text.find(wanted); place != std::string::npos;
         place = text.find(wanted, place + replacement.size())) {
        text.replace(place, wanted.size(), replacement);
    }
    return text;
}
