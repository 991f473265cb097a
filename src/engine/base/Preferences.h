#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Small things to remember between two runs. Changes are on disk before the frame ends.
namespace Preferences {

std::string GetText(std::string_view name, std::string_view initial = {});
std::int64_t GetNumber(std::string_view name, std::int64_t initial = 0);
bool Has(std::string_view name);
void Set(std::string_view name, std::string_view text);
void Set(std::string_view name, std::int64_t number);
void Remove(std::string_view name);

// Writes changes out now.
void Save();

}  // namespace Preferences
