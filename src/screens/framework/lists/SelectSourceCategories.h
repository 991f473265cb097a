#pragma once

#include <string>
#include <vector>

struct SelectSourceItem {
    std::string id;
    std::string displayTitle;
    bool selected = false;
};

struct SelectSourceCategory {
    std::string displayTitle;
    std::string id;
    std::vector<SelectSourceItem> items;
};

// A filter with several ticks in each of its categories. Screens and queries share one and change it in
// place.
struct SelectSourceCategories {
    std::string searchTerm;
    std::vector<SelectSourceCategory> categories;

    std::string ToString() const;
};
