#pragma once

#include <algorithm>

#include "data_model/providers/IAppSettingsDatabase.h"
#include "data_model/providers/IDataProvider.h"

// How tables look for records.
namespace Lookups {

template <class T>
Records<T> Sort(Records<T> records, const Order<T>& order) {
    if (order) {
        std::ranges::stable_sort(records,
                                 [&](const Record<T>& a, const Record<T>& b) { return order(*a, *b); });
    }
    return records;
}

// Of a map by id.
template <class T, class Map>
Records<T> Select(const Map& items, const Predicate<T>& predicate, const Order<T>& order) {
    Records<T> found;
    for (const auto& [id, item] : items) {
        if (!predicate || predicate(*item)) found.push_back(item);
    }
    return Sort(std::move(found), order);
}

// The first of those in order, or none.
template <class T, class Map>
Record<T> SelectFirst(const Map& items, const Predicate<T>& predicate, const Order<T>& order) {
    Record<T> first;
    for (const auto& [id, item] : items) {
        if (predicate && !predicate(*item)) continue;
        if (!first || order(*item, *first)) first = item;
        if (!order) break;
    }
    return first;
}

// In which of its languages a table answers: in that of the content, or in the default language until that
// was fetched. What a fetched list doesn't hold isn't there any more, however long another one keeps it.
template <class Lists>
Translations::Lang ChooseLanguage(const IAppSettingsDatabase& settings, const Lists& lists) {
    const auto language = settings.Settings().language;
    return lists.contains(language) ? language : Translations::defaultLanguage;
}

}  // namespace Lookups
