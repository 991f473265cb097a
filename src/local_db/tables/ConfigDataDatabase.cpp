/*
 * Reads configuration values by key, with built-in defaults for keys that the table can't answer.
 * All typed getters go through `GetString`, so the defaults apply to numbers and lists as well.
 */
#include "local_db/tables/ConfigDataDatabase.h"

#include <map>

#include "base/Numbers.h"

namespace {

// Values are kept as text in the form the server's rows use, so they pass through the same
// parsing.
const std::map<std::string, std::string> defaults{
    {"lexile_score_steps", "210,400,500,650,850"},
    {"library_tabs_topic_id", "9,15,8,19"},
    {"days_book_is_new", "10"},
    {"streak_bonus_steps", "5:100,10:200,15:300,30:400"},
    {"lexile_score_to_form_steps", "-400,-100,400"},
    {"age_to_form_steps", "7,10,12"},
    {"tag_taxonomy_id", "2"},
    {"grammar_taxonomy_id", "3"},
    {"level_taxonomy_id", "8"},
    {"topic_taxonomy_id", "1"},
    {"genre_taxonomy_id", "5"},
    {"home_featured_tag", "-1"},
    {"app_rating_repeat_time_sec", "604800"},
    {"app_rating_min_completed", "1"},
    {"app_rating_min_app_time", "0"},
    {"app_level_colors", "#FFE592,#D6C2FF,#9BE8DB,#FFD4AC,#D1DBFB,#F3F1F4,#FFCBD6,#E5BBAB,#D2E5A4"},
};

// 0 when the text is no whole number.
int ToInt(const std::string& text) {
    const auto number = Numbers::ParseInteger(text);
    // The range check comes before the cast, so 3000000000, too large for a 32-bit int, gives 0
    // and not a wrapped number.
    return number && std::in_range<int>(*number) ? static_cast<int>(*number) : 0;
}

}  // namespace

ConfigDataDatabase::ConfigDataDatabase(Endpoint<Model::ConfigData>& endpoint, Name name,
                                       const IAppSettingsDatabase& settings)
    : DatabaseTable(endpoint, std::move(name), settings) {}

std::optional<std::string> ConfigDataDatabase::GetString(const std::string& key) const {
    const auto row = SelectItem([&](const Model::ConfigData& data) { return data.key == key; });
    // A row without a value is treated like a missing row and falls back to the default.
    if (row && row->value) return row->value;
    const auto initial = defaults.find(key);
    return initial == defaults.end() ? std::nullopt : std::optional(initial->second);
}

// An unknown key gives 0, just as a stored 0 does; use `GetString` to tell them apart.
int ConfigDataDatabase::GetInt(const std::string& key) const { return ToInt(GetString(key).value_or("")); }

std::vector<std::string> ConfigDataDatabase::GetStringArray(const std::string& key) const {
    const auto text = GetString(key);
    if (!text) return {};
    std::vector<std::string> parts;
    std::size_t start = 0;
    // The starting 0 only lets the loop begin. For "7,10,12" the commas are at 1 and 4; the third
    // search finds none, `substr` cuts the excessive length at the end of the text, and the loop
    // stops after "12".
    for (std::size_t comma = 0; comma != std::string::npos; start = comma + 1) {
        comma = text->find(',', start);
        parts.push_back(text->substr(start, comma - start));
    }
    return parts;
}

std::vector<int> ConfigDataDatabase::GetIntArray(const std::string& key) const {
    std::vector<int> numbers;
    // A part that is no number becomes 0 instead of being left out, so positions match those of
    // the text.
    for (const std::string& part : GetStringArray(key)) numbers.push_back(ToInt(part));
    return numbers;
}
