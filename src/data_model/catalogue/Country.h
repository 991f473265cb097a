/*
 * Holds a country's name and code, either of which may be absent, beside the inherited id.
 */
#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

struct Country : DatabaseItem {
    Text name;
    Text code;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("name", name)("code", code);
    }
};

}  // namespace Model
