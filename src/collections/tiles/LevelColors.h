#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/Color.h"
#include "base/OrderedMap.h"

namespace Model {
struct Book;
}

namespace Query {

// By the titles "1" to "9"; white where the server's configuration has no colour that can be read.
OrderedMap<std::string, Color> GetLevelColorsFromConfig();
std::optional<std::string> FindBookLevel(const Model::Book& book);  // the title of its lowest, "1" to "9"
Color GetBookLevelColor(const Model::Book& book);  // of its lowest level; without any, of level 1

Color GetColorFromHexString(std::string_view hex, Color fallback);

}  // namespace Query
