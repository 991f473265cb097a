#pragma once

#include <string_view>
#include <vector>

// Without the blanks and line ends around it.
std::string_view TrimBlanks(std::string_view text);

// What stands between blanks and line ends.
std::vector<std::string_view> SplitWords(std::string_view text);

// The trimmed items between separators; empty ones are left out.
std::vector<std::string_view> SplitList(std::string_view text, char separator);
