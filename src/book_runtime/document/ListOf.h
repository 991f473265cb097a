#pragma once

#include <algorithm>
#include <memory>
#include <string_view>
#include <vector>

namespace Xml {

// The items of a document keep their place in memory while others come and go, since pages, layers and sounds
// refer to them for as long as the book is open.
template <class T>
using ListOf = std::vector<std::shared_ptr<T>>;

template <class T, class... Arguments>
T& Append(ListOf<T>& list, Arguments&&... arguments) {
    return *list.emplace_back(std::make_shared<T>(std::forward<Arguments>(arguments)...));
}

// Makes `target` hold copies of what `source` holds.
template <class T>
void CopyItems(ListOf<T>& target, const ListOf<T>& source) {
    target.clear();
    for (const auto& item : source) Append(target).Copy(*item);
}

template <class T>
T* FindByGuid(const ListOf<T>& list, std::string_view guid) {
    const auto found = std::find_if(list.begin(), list.end(), [&](auto& item) { return item->guid == guid; });
    return found == list.end() ? nullptr : found->get();
}

template <class T>
void RemoveLastByGuid(ListOf<T>& list, std::string_view guid) {
    const auto found =
        std::find_if(list.rbegin(), list.rend(), [&](auto& item) { return item->guid == guid; });
    if (found != list.rend()) list.erase(std::next(found).base());
}

}  // namespace Xml
