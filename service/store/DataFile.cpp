/*
 * Reads JSON data files, turning marks for days into dates, and picks one language out of texts
 * kept in two. Both jobs walk the value recursively and change it in place; Translate does so on a
 * copy.
 */
#include "store/DataFile.h"

#include <fstream>

#include "store/Time.h"

namespace {

void SetDays(Json& value, const std::string& today) {
    if (value.is_structured()) {
        for (Json& part : value) SetDays(part, today);
    }
    if (!value.is_string()) return;
    std::string& text = value.get_ref<std::string&>();
    constexpr std::string_view mark = "{today";
    const std::size_t start = text.find(mark), end = text.find('}', start);
    // Without a mark, start is npos and the search from there gives npos too, so one test covers
    // both.
    if (end == std::string::npos) return;
    // On 2026-12-24, "{today-2}" lets atoi read -2 and becomes "2026-12-22"; in "{today}" it finds
    // no number, which counts as 0. Only the first mark of a text is replaced.
    text.replace(start, end + 1 - start,
                 Time::DaysLater(today, std::atoi(text.c_str() + start + mark.size())));
}

void TranslateInPlace(Json& value, const std::string& locale) {
    if (value.is_object() && value.contains("en") && value.contains("cn")) {
        // Copied first, as the chosen part lies inside the value that is overwritten. A locale
        // that isn't there gives null.
        value = Json(value[locale]);
    } else if (value.is_structured()) {
        for (Json& part : value) TranslateInPlace(part, locale);
    }
}

}  // namespace

Json ReadDataFile(const std::filesystem::path& file) {
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error(file.string() + " can't be read");
    Json data = Json::parse(stream);
    SetDays(data, Time::Today());
    return data;
}

Json Translate(const Json& value, const std::string& locale) {
    Json translated = value;
    TranslateInPlace(translated, locale);
    return translated;
}
