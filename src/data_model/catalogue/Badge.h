#pragma once

#include "data_model/catalogue/ImageUrl.h"

namespace Model {

// What a child can earn by reading certain books, or on many days in a row.
struct Badge : DatabaseItem {
    Text title;
    Record<ImageUrl> iconUrls;
    std::vector<std::string> bookIds;  // books that earn it
    std::optional<int> streak;         // days in a row that earn it

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("title", title)("iconUrls", iconUrls)("bookIds", bookIds)("streak", streak);
    }
};

}  // namespace Model
