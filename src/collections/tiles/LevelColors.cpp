/*
 * Finds the level of a book through the titles of its level terms, and the colour of a level
 * through a comma-separated list in the configuration, which is parsed again at each call.
 */
#include "collections/tiles/LevelColors.h"

#include <sstream>

#include "base/Value.h"
#include "collections/Terms.h"
#include "data_model/catalogue/Book.h"
#include "data_model/providers/IConfigDataProvider.h"
#include "data_model/providers/ITermProvider.h"
#include "local_db/LocalData.h"

namespace {

constexpr int coloredLevels = 9;

}  // namespace

OrderedMap<std::string, Color> Query::GetLevelColorsFromConfig() {
    std::istringstream list(LocalData::configDataTable().GetString("app_level_colors").value_or(""));
    OrderedMap<std::string, Color> colors;
    for (int level = 1; level <= coloredLevels; ++level) {
        std::string hex;
        // Past the end of the list `hex` stays empty and gives the fallback: with three colours
        // listed, levels 4 to 9 get `Color()`.
        std::getline(list, hex, ',');
        colors[std::to_string(level)] = GetColorFromHexString(hex, Color());
    }
    return colors;
}

std::optional<std::string> Query::FindBookLevel(const Model::Book& book) {
    const auto terms = LocalData::termProvider().GetLevelTermsForcedAll();
    // Levels are tried upwards, so a book with the terms of 2 and 5 gives "2", whatever the order
    // of its terms.
    for (int level = 1; level <= coloredLevels; ++level) {
        const std::string title = std::to_string(level);
        for (const auto& term : terms) {
            if (term->title == title && Terms::Holds(book.terms, term->GetId())) return title;
        }
    }
    return {};
}

Color Query::GetBookLevelColor(const Model::Book& book) {
    return GetLevelColorsFromConfig()[FindBookLevel(book).value_or("1")];
}

Color Query::GetColorFromHexString(std::string_view hex, Color fallback) {
    // The '#' has to be the very first character; text with a space before it gives the fallback.
    return hex.starts_with('#') ? Value(std::string(hex)).ToColor().value_or(fallback) : fallback;
}
