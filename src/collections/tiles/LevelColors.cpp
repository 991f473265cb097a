#include "collections/tiles/LevelColors.h"

#include <sstream>

#include "base/Value.h"
#include "collections/Terms.h"
#include "data_model/catalogue/Book.h"
#include "data_model/providers/IConfigDataProvider.h"
#include "data_model/providers/ITermProvider.h"
#include "local_db/LocalData.h"

OrderedMap<std::string, Color> Query::GetLevelColorsFromConfig() {
    constexpr int levelCount = 9;
    std::istringstream list(LocalData::configDataTable().GetString("app_level_colors").value_or(""));
    OrderedMap<std::string, Color> colors;
    for (int level = 1; level <= levelCount; ++level) {
        std::string hex;
        std::getline(list, hex, ',');
        colors[std::to_string(level)] = GetColorFromHexString(hex, Color());
    }
    return colors;
}

Color Query::GetBookLevelColor(const Model::Book& book) {
    const auto levels = LocalData::termProvider().GetLevelTermsForcedAll();
    auto colors = GetLevelColorsFromConfig();
    for (const auto& [title, color] : colors) {
        for (const auto& level : levels) {
            if (level->title == title && Terms::Holds(book.terms, level->GetId())) return color;
        }
    }
    return colors["1"];
}

Color Query::GetColorFromHexString(std::string_view hex, Color fallback) {
    return hex.starts_with('#') ? Value(std::string(hex)).ToColor().value_or(fallback) : fallback;
}
