/*
 * Keeps the items in a vector, which alone decides their order, and searches it from the front
 * while it is small. Beyond `smallSize` items a hash index from key to position takes over. The
 * index is empty up to that size and complete above it, which every method that adds or removes
 * items has to preserve.
 */
#pragma once

#include <algorithm>
#include <unordered_map>
#include <utility>
#include <vector>

// A map that keeps the order of insertion, as JSON documents and their readers expect.
template <class K, class V>
class OrderedMap {
public:
    using Items = std::vector<std::pair<K, V>>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<std::pair<K, V>> items) {
        // Of items with the same key the last value wins, at the place of the first.
        for (const auto& item : items) (*this)[item.first] = item.second;
    }

    // The reference holds only until the next insertion or removal, as the vector may move its
    // items.
    V& operator[](const K& key) {
        auto item = find(key);
        if (item != end()) return item->second;
        mItems.emplace_back(key, V());
        if (mItems.size() > smallSize) Index();
        return mItems.back().second;
    }
    // A missing key has the index `size()`, which makes this `end()`.
    auto find(const K& key) { return begin() + IndexOf(key); }
    auto find(const K& key) const { return begin() + IndexOf(key); }
    bool contains(const K& key) const { return find(key) != end(); }
    bool erase(const K& key) {
        auto item = find(key);
        if (item == end()) return false;
        mItems.erase(item);
        // Every item behind the erased one has moved down by one, so the old positions are void.
        mIndexes.clear();
        if (mItems.size() > smallSize) Index();
        return true;
    }

    auto begin() { return mItems.begin(); }
    auto end() { return mItems.end(); }
    auto begin() const { return mItems.begin(); }
    auto end() const { return mItems.end(); }
    std::size_t size() const { return mItems.size(); }
    bool empty() const { return mItems.empty(); }
    void clear() {
        mItems.clear();
        mIndexes.clear();
    }
    // Order counts: the same items inserted in another order are not equal.
    bool operator==(const OrderedMap& other) const { return mItems == other.mItems; }

private:
    // Most maps have a few items, which are found faster without an index.
    static constexpr std::size_t smallSize = 16;

    std::ptrdiff_t IndexOf(const K& key) const {
        if (mItems.size() <= smallSize) {
            return std::find_if(begin(), end(), [&](auto& item) { return item.first == key; }) - begin();
        }
        auto found = mIndexes.find(key);
        return found == mIndexes.end() ? static_cast<std::ptrdiff_t>(size()) : found->second;
    }

    void Index() {
        // Goes on where the index ends: the 17th item brings in all 17, the 18th only itself.
        for (std::size_t i = mIndexes.size(); i < mItems.size(); ++i) {
            mIndexes.emplace(mItems[i].first, static_cast<std::ptrdiff_t>(i));
        }
    }

    Items mItems;
    std::unordered_map<K, std::ptrdiff_t> mIndexes;
};
