#pragma once

#include <optional>
#include <string_view>

#include "base/Color.h"

// The colours that books and web pages call by name, in any letter case.
std::optional<Color> FindWebColor(std::string_view name);
