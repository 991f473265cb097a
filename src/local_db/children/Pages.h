#pragma once

#include <algorithm>
#include <optional>
#include <vector>

// The pages of the first list, and then those that only the second one has.
inline std::vector<int> UnitePages(std::vector<int> first, const std::vector<int>& second) {
    for (const int page : second) {
        if (std::ranges::find(first, page) == first.end()) first.push_back(page);
    }
    return first;
}
