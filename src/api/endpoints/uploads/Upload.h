#pragma once

#include <algorithm>

#include "api/endpoints/Requests.h"
#include "base/Json.h"

// The body of all uploads of results: the records of one user, the earliest first.
template <class T>
struct Upload {
    std::vector<T> results;

    void Describe(Fields& f) { f("results", results); }
};

template <class T>
std::string WriteUpload(std::vector<T> results) {
    return Json::Write(Upload<T>{std::move(results)}, {.isIndented = true, .hasNulls = false});
}

template <class T, class Time>
std::vector<std::shared_ptr<T>> SortByTime(std::vector<std::shared_ptr<T>> records, Time T::*start) {
    std::ranges::stable_sort(records, {}, [start](const auto& record) { return (*record).*start; });
    return records;
}
