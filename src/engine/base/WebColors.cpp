/*
 * Looks a colour name up in a small table and has Value turn the hex text beside it into a colour.
 */
#include "base/WebColors.h"

#include <algorithm>

#include "base/Unicode.h"
#include "base/Value.h"

std::optional<Color> FindWebColor(std::string_view name) {
    // The names must be in lower case, because the wanted name is lowered before it is compared:
    // "Navy" finds "navy". The search is linear, so the order is free.
    static constexpr std::pair<std::string_view, const char*> colors[] = {
        {"aqua", "#00FFFF"},   {"black", "#000000"},    {"blue", "#0000FF"},    {"brown", "#A52A2A"},
        {"cyan", "#00FFFF"},   {"darkblue", "#00008B"}, {"fuchsia", "#FF00FF"}, {"gold", "#FFD700"},
        {"gray", "#808080"},   {"green", "#008000"},    {"grey", "#808080"},    {"lightblue", "#ADD8E6"},
        {"lime", "#00FF00"},   {"magenta", "#FF00FF"},  {"maroon", "#800000"},  {"navy", "#000080"},
        {"olive", "#808000"},  {"orange", "#FFA500"},   {"pink", "#FFC0CB"},    {"purple", "#800080"},
        {"red", "#FF0000"},    {"silver", "#C0C0C0"},   {"teal", "#008080"},    {"turquoise", "#40E0D0"},
        {"violet", "#EE82EE"}, {"white", "#FFFFFF"},    {"yellow", "#FFFF00"},
    };
    const std::string wanted = Unicode::ToLower(name);
    const auto found = std::ranges::find(colors, wanted, [](const auto& color) { return color.first; });
    // As the texts begin with "#", ToColor parses their digits and doesn't turn to the palette.
    return found == std::end(colors) ? std::nullopt : Value(found->second).ToColor();
}
