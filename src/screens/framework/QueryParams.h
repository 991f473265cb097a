#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Value.h"

// The parameters of one query, in the order in which they were given. A query that was given none gets an
// empty one.
class QueryParams {
public:
    using Entry = std::pair<std::string, Value>;

    QueryParams() = default;
    QueryParams(std::initializer_list<Entry> entries);

    void Set(std::string_view name, Value value);
    static Value ListOf(const std::vector<std::string>& texts);  // what `GetTexts` reads

    bool IsEmpty() const { return mEntries.empty(); }
    bool Has(std::string_view name) const;  // also when it holds nothing
    const Value& Get(std::string_view name) const;

    // These convert ("true", "7"), and give the fallback for what is missing or can't be read so.
    std::string GetText(std::string_view name) const;
    bool GetFlag(std::string_view name, bool fallback = false) const;
    int GetInt(std::string_view name, int fallback = 0) const;
    std::vector<std::string> GetTexts(std::string_view name) const;  // a list, or a text "a,b"
    template <class T>
    std::shared_ptr<T> GetShared(std::string_view name) const {
        return Get(name).ToShared<T>();
    }

    auto begin() const { return mEntries.begin(); }
    auto end() const { return mEntries.end(); }

private:
    std::vector<Entry> mEntries;
};
