#pragma once

#include <string>
#include <string_view>

// Some books give the size of a text as markup in the text itself.

// The value of the first tag by that name, "60" in "<size=60>"; "" when there is none.
std::string GetTagValue(std::string_view text, std::string_view tag);

// A text that has no opening one stays as it is.
std::string RemoveSizeTags(const std::string& text);
