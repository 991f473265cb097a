#include "screens/framework/QueryParams.h"

#include <algorithm>

#include "base/Words.h"

QueryParams::QueryParams(std::initializer_list<Entry> entries) {
    for (const auto& [name, value] : entries) Set(name, value);
}

void QueryParams::Set(std::string_view name, Value value) {
    const auto entry = std::ranges::find(mEntries, name, &Entry::first);
    if (entry == mEntries.end()) {
        mEntries.emplace_back(name, std::move(value));
    } else {
        entry->second = std::move(value);
    }
}

Value QueryParams::ListOf(const std::vector<std::string>& texts) {
    return Value::List(texts.begin(), texts.end());
}

bool QueryParams::Has(std::string_view name) const {
    return std::ranges::find(mEntries, name, &Entry::first) != mEntries.end();
}

const Value& QueryParams::Get(std::string_view name) const {
    static const Value nothing;
    const auto entry = std::ranges::find(mEntries, name, &Entry::first);
    return entry == mEntries.end() ? nothing : entry->second;
}

std::string QueryParams::GetText(std::string_view name) const { return Get(name).ToText().value_or(""); }

bool QueryParams::GetFlag(std::string_view name, bool fallback) const {
    return Get(name).ToFlag().value_or(fallback);
}

int QueryParams::GetInt(std::string_view name, int fallback) const {
    const auto number = Get(name).ToInteger();
    return number && std::in_range<int>(*number) ? static_cast<int>(*number) : fallback;
}

std::vector<std::string> QueryParams::GetTexts(std::string_view name) const {
    std::vector<std::string> texts;
    if (const Value::List* list = Get(name).ToList()) {
        for (const Value& item : *list) texts.push_back(item.ToText().value_or(""));
    } else {
        const std::string text = GetText(name);
        for (const std::string_view item : SplitList(text, ',')) texts.emplace_back(item);
    }
    return texts;
}
