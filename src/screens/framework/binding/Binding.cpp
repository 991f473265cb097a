#include "screens/framework/binding/Binding.h"

#include <algorithm>

#include "base/Numbers.h"
#include "base/Words.h"

namespace {

bool IsName(std::string_view text) {
    return std::ranges::all_of(text,
                               [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; });
}

// Takes the separator and what follows it off the text.
std::optional<std::string_view> CutFrom(std::string_view& text, char separator) {
    const std::size_t place = text.find(separator);
    if (place == std::string_view::npos) return std::nullopt;
    const std::string_view rest = text.substr(place + 1);
    text = text.substr(0, place);
    return rest;
}

std::optional<int> ParseInt(std::string_view text) {
    const auto number = Numbers::ParseInteger(text);
    return number && std::in_range<int>(*number) ? std::optional(static_cast<int>(*number)) : std::nullopt;
}

}  // namespace

bool PresenterPropertyProperty::Parse(std::string_view text) {
    text = TrimBlanks(text);
    const std::optional<int> newState = ParseInt(CutFrom(text, '=').value_or("0"));
    const std::string_view field = CutFrom(text, '.').value_or("");
    const std::string_view bracket = CutFrom(text, '[').value_or("0]");
    const std::optional<int> depth =
        bracket.ends_with(']') ? ParseInt(bracket.substr(0, bracket.size() - 1)) : -1;
    if (!newState || !depth || *depth < 0 || !IsName(text) || !IsName(field)) return false;
    if (text.empty() && *depth > 0) return false;
    queryMethodName = text;
    listDepth = *depth;
    fieldName = field;
    state = *newState;
    return true;
}

std::string PresenterPropertyProperty::ToString() const {
    std::string text = queryMethodName;
    if (listDepth > 0) text += "[" + std::to_string(listDepth) + "]";
    if (!fieldName.empty()) text += "." + fieldName;
    if (state != 0) text += "=" + std::to_string(state);
    return text;
}

void BindingFieldType::Copy(void* to, const void* from) const {
    field_types::Assign<PresenterPropertyProperty>(to, from);
}

bool BindingFieldType::Set(void* field, const Value& value) const {
    const auto text = value.ToText();
    return text && static_cast<PresenterPropertyProperty*>(field)->Parse(*text);
}

std::string BindingFieldType::ToText(const void* field) const {
    return static_cast<const PresenterPropertyProperty*>(field)->ToString();
}
