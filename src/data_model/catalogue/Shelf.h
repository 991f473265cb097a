#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// A row of books on one screen.
struct Shelf : DatabaseItem {
    Text title;
    std::vector<std::string> bookIds;
    Text screen;  // name of the screen

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("title", title)("bookIds", bookIds)("screen", screen);
    }
};

}  // namespace Model
