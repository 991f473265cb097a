#pragma once

#include <optional>
#include <string_view>

#include "base/Color.h"

// The colours that scenes and code use by name, from assets/palette.xml.
namespace Palette {

std::optional<Color> Find(std::string_view name);

}  // namespace Palette
