/*
 * Converts the text of a variable to and from typed values, and finds variables in a list by name
 * or kind. Each `Get` parses the text anew and falls back to a default, while `Set` replaces the
 * text with a form that the matching `Get` reads. Lookup by kind goes through the names in
 * VariableType.h and accepts an older name as well.
 */
#include "book_runtime/document/Variable.h"

#include <cctype>

#include "base/Fields.h"
#include "base/Numbers.h"
#include "base/Replace.h"
#include "base/Value.h"
#include "base/WebColors.h"

namespace Xml {

namespace {

// Stands for a tab in a stored value; `Set` puts it in and `Get` turns it back.
constexpr std::string_view tabMark = "<[TAB]>";

// Ignores case and surrounding space: " True " is true, while "1" and "yes" are false.
bool IsTrue(std::string_view text) {
    const auto isSpace = [](unsigned char byte) { return std::isspace(byte) != 0; };
    const auto first = std::find_if_not(text.begin(), text.end(), isSpace);
    const auto last = std::find_if_not(text.rbegin(), text.rend(), isSpace).base();
    constexpr std::string_view word = "true";
    // For a text of nothing but spaces `first` is the end and `last` the beginning, which must not
    // reach `std::equal` as a range.
    return last > first && std::equal(first, last, word.begin(), word.end(),
                                      [](unsigned char a, char b) { return std::tolower(a) == b; });
}

Color ReadColor(std::string_view text) {
    constexpr Color unreadable{0, 0, 0, 0};
    // A leading '#' marks a written-out colour; anything else is looked up as a colour name.
    return (text.starts_with('#') ? ::Value(text).ToColor() : FindWebColor(text)).value_or(unreadable);
}

}  // namespace

void Variable::Describe(Fields& fields) { fields("name", name)("value", value); }

void Variable::Copy(const Variable& source) { *this = source; }

template <>
std::string Variable::Get<std::string>() {
    return ReplaceAll(value, tabMark, "\t");
}
template <>
bool Variable::Get<bool>() {
    return IsTrue(value);
}
template <>
int Variable::Get<int>() {
    const auto number = Numbers::ParseInteger(value);
    // A number too large for an int, such as 3000000000, gives 0 instead of wrapping round.
    return number && std::in_range<int>(*number) ? static_cast<int>(*number) : 0;
}
template <>
float Variable::Get<float>() {
    // Accepts a decimal comma, "1,5" as "1.5". The changed text is kept, so this read alters the
    // variable.
    value = ReplaceAll(value, ",", ".");
    return Numbers::ParseFinite(value).value_or(0);
}
template <>
Color Variable::Get<Color>() {
    return ReadColor(value);
}

template <>
void Variable::Set<std::string>(const std::string& text) {
    value = ReplaceAll(text, "\t", tabMark);
}
template <>
void Variable::Set<bool>(const bool& flag) {
    value = flag ? "True" : "False";
}
template <>
void Variable::Set<int>(const int& number) {
    value = std::to_string(number);
}
template <>
void Variable::Set<float>(const float& number) {
    value = Numbers::ToText(number);
}
template <>
void Variable::Set<Color>(const Color& color) {
    value = ::Value(color).ToText().value();
}

// Names must match exactly, case included, and the first match wins.
Variable* FindVariable(const VariableList& list, std::string_view name) {
    const auto found = std::find_if(list.begin(), list.end(), [&](auto& each) { return each->name == name; });
    return found == list.end() ? nullptr : found->get();
}

Variable* FindVariable(const VariableList& list, VariableType type) {
    if (Variable* found = FindVariable(list, GetStoredName(type))) return found;
    const auto older = GetOlderName(type);
    // Without this check, a kind with no older name would match a variable whose name is empty.
    return older.empty() ? nullptr : FindVariable(list, older);
}

Variable& FindOrAddVariable(VariableList& list, std::string_view name) {
    Variable* found = FindVariable(list, name);
    return found ? *found : Append(list, name, "");
}

Variable& FindOrAddVariable(VariableList& list, VariableType type) {
    Variable* found = FindVariable(list, type);
    // A variable found under its older name keeps that name; a new one gets the stored name.
    return found ? *found : Append(list, type);
}

}  // namespace Xml
