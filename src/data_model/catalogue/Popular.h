#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// The popular books of one level.
struct Popular : DatabaseItem {
    Text levelTermId;
    std::vector<std::string> bookIds;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("levelTermId", levelTermId)("bookIds", bookIds);
    }
};

}  // namespace Model
