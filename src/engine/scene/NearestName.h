#pragma once

#include <string>
#include <string_view>
#include <vector>

// ", did you mean NAME?" with the known name that takes the fewest changed letters; empty when none is near.
std::string SuggestName(std::string_view name, const std::vector<std::string>& known);

// Throw "unknown WHAT NAME" with that suggestion.
[[noreturn]] void FailUnknown(const std::string& what, std::string_view name,
                              const std::vector<std::string>& known);
void CheckKnown(const std::string& what, std::string_view name, const std::vector<std::string>& known);
