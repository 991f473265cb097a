#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// One row of the server's configuration.
struct ConfigData : DatabaseItem {
    Text key;
    Text value;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("key", key)("value", value);
    }
};

}  // namespace Model
