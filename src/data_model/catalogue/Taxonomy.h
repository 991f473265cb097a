#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// A kind of terms, with its place on the screens that list the kinds.
struct Taxonomy : DatabaseItem {
    Text title;
    std::optional<int> bookDetailsScreenOrder;
    std::optional<int> searchScreenOrder;
    std::optional<int> discoverScreenOrder;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("title", title)("bookDetailsScreenOrder", bookDetailsScreenOrder);
        f("searchScreenOrder", searchScreenOrder)("discoverScreenOrder", discoverScreenOrder);
    }
};

}  // namespace Model
