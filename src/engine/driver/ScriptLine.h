#pragma once

#include <string>
#include <string_view>
#include <vector>

// The words of a line of a script. Quotes, "..." or '...', group words; `#` at the start of a word begins a
// comment. Throws when a quote stays open.
std::vector<std::string> SplitScriptLine(std::string_view line);
