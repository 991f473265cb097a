#pragma once

#include <memory>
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

// A filter with several ticks in each of its categories. Screens and queries share the categories and tick
// them in place.
struct SelectSourceCategories {
    using List = std::vector<std::shared_ptr<SelectSourceCategory>>;

    std::string searchTerm;
    List categories;

    std::string ToString() const;
};
