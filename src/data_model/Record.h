#pragma once

#include <memory>
#include <vector>

// Records are shared between tables, answers and screens, so nobody changes them: who wants other values
// changes a copy.
template <class T>
using Record = std::shared_ptr<const T>;

template <class T>
using Records = std::vector<Record<T>>;

// Gives the records that an answer was read into to their readers.
template <class T>
Records<T> Share(std::vector<T> items) {
    Records<T> records;
    records.reserve(items.size());
    for (T& item : items) records.push_back(std::make_shared<const T>(std::move(item)));
    return records;
}
