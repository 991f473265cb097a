#pragma once

#include <algorithm>
#include <utility>
#include <vector>

// A small map that keeps the order of insertion, as JSON documents and their readers expect.
template <class K, class V>
class OrderedMap {
public:
    using Items = std::vector<std::pair<K, V>>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<std::pair<K, V>> items) {
        for (const auto& item : items) (*this)[item.first] = item.second;
    }

    V& operator[](const K& key) {
        auto item = find(key);
        return item != end() ? item->second : mItems.emplace_back(key, V()).second;
    }
    auto find(const K& key) {
        return std::find_if(begin(), end(), [&](auto& item) { return item.first == key; });
    }
    auto find(const K& key) const {
        return std::find_if(begin(), end(), [&](auto& item) { return item.first == key; });
    }
    bool contains(const K& key) const { return find(key) != end(); }
    bool erase(const K& key) {
        auto item = find(key);
        if (item == end()) return false;
        mItems.erase(item);
        return true;
    }

    auto begin() { return mItems.begin(); }
    auto end() { return mItems.end(); }
    auto begin() const { return mItems.begin(); }
    auto end() const { return mItems.end(); }
    std::size_t size() const { return mItems.size(); }
    bool empty() const { return mItems.empty(); }
    void clear() { mItems.clear(); }
    bool operator==(const OrderedMap&) const = default;

private:
    Items mItems;
};
