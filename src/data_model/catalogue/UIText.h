#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// A text of the user interface; its id is the id of the text.
struct UIText : DatabaseItem {
    Text value;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("value", value);
    }
};

}  // namespace Model
