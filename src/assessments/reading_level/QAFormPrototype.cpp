/*
 * Turns the text of a test form into a list of questions. Load reads the asset and passes it to
 * Parse, which skips the first line, groups the others into items and gives each group to
 * ReadItem. Fields are found by counting commas, with no regard to quotes, so the place of a field
 * in its line and of a line in its item carries the meaning.
 */
#include "assessments/reading_level/QAFormPrototype.h"

#include "base/Folders.h"
#include "base/Words.h"

namespace {

using Lines = std::vector<std::string_view>;

constexpr const char* folder = "Lexile/tests/";
constexpr std::size_t foilCount = 4;

// From that field, counted from 0, to the end of the line.
std::string_view FromField(std::string_view line, int index) {
    for (; index > 0; --index) {
        const auto comma = line.find(',');
        if (comma == line.npos) return {};
        line.remove_prefix(comma + 1);
    }
    return line;
}

// Of "a,b,c", field 1 is "b". A line with too few commas gives an empty field.
std::string_view GetField(std::string_view line, int index) {
    line = FromField(line, index);
    return line.substr(0, line.find(','));
}

std::string Cut(std::string_view text, std::size_t front, std::size_t back = 0) {
    return text.size() < front + back ? "" : std::string(text.substr(front, text.size() - front - back));
}

// The type decides which field holds the passage and the stem, and how many characters around them
// are dropped. A Native passage runs on to the end of its line, so its commas don't cut it.
QAPrototype ReadTexts(const Lines& lines) {
    const std::string_view type = GetField(lines[0], 4);
    const std::string_view passage = GetField(lines[0], 6);
    const std::string stemBelow = Cut(GetField(lines[1], 1), 1);
    if (type == "2-sent") return {QAType::Sent_2, Cut(passage, 1), stemBelow, {}};
    if (type == "1-sent") return {QAType::Sent_1, std::string(passage), Cut(GetField(lines[0], 7), 1), {}};
    if (type == "Native") return {QAType::Native, Cut(FromField(lines[0], 6), 1, 2), stemBelow, {}};
    return {QAType::Picture, std::string(passage), std::string(GetField(lines[0], 7)), {}};
}

QAPrototype ReadItem(const Lines& lines) {
    QAPrototype item = ReadTexts(lines);
    // Counted from the end, because the number of lines before the foils varies: of 7 lines, those
    // at 2 to 5 are foils and the one at 6 has the key.
    for (auto line = lines.end() - foilCount - 1; line != lines.end() - 1; ++line)
        item.foils.push_back(Cut(line->substr(line->rfind(',') + 1), 1));
    const std::string_view key = GetField(lines.back(), 2);
    if (!key.empty() && key[0] >= 'A' && key[0] <= 'D') item.correct = key[0] - 'A';
    return item;
}

}  // namespace

std::optional<QAFormPrototype> QAFormPrototype::Load(const std::string& formId) {
    return Parse(Folders::ReadAsset(folder + formId + ".txt").value_or(""));
}

std::optional<QAFormPrototype> QAFormPrototype::Parse(std::string_view text) {
    const Lines lines = SplitList(text, '\n');
    std::vector<Lines> items;
    for (std::size_t i = 1; i < lines.size(); ++i) {
        // A line that starts with a quote continues the item before it; any other line opens a new
        // one.
        if (items.empty() || !lines[i].starts_with('"')) items.emplace_back();
        items.back().push_back(lines[i]);
    }
    if (items.empty()) return {};

    QAFormPrototype form{"L" + std::string(GetField(lines[1], 0)), {}};
    for (const Lines& item : items) {
        // ReadItem steps back five lines from the end and ReadTexts reads the second line, so
        // fewer than five would lead outside the list.
        if (item.size() <= foilCount) return {};
        form.qAList.push_back(ReadItem(item));
    }
    return form;
}

// The index counts from 0 and the file names from 1: item 0 of form "L12" is
// "Lexile/tests/L12/12-1.svg".
std::string QAFormPrototype::GetPicture(int itemIndex) const {
    return folder + formId + "/" + formId.substr(1) + "-" + std::to_string(itemIndex + 1) + ".svg";
}
