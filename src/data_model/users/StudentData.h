#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// A child's place in a school.
struct StudentData : DatabaseItem {
    Text school;
    Text className;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("school", school)("className", className);
    }
};

}  // namespace Model
