#include "collections/tiles/LevelColors.h"

#include <array>
#include <charconv>
#include <sstream>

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
    if (!hex.starts_with('#')) return fallback;
    hex.remove_prefix(1);
    if (hex.size() != 3 && hex.size() != 4 && hex.size() != 6 && hex.size() != 8) return fallback;

    const std::size_t digits = hex.size() < 6 ? 1 : 2;
    std::array<float, 4> channels{1, 1, 1, 1};
    for (std::size_t i = 0; i * digits < hex.size(); ++i) {
        const char* first = hex.data() + i * digits;
        unsigned value = 0;
        if (std::from_chars(first, first + digits, value, 16).ptr != first + digits) return fallback;
        channels[i] = static_cast<float>(value) / (digits == 1 ? 15.0f : 255.0f);
    }
    return {channels[0], channels[1], channels[2], channels[3]};
}
