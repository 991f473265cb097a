/*
 * An adult with a school name, described after the adult's fields and merged in its own way.
 */
#pragma once

#include "data_model/users/Adult.h"

namespace Model {

struct Teacher : Adult {
    Text schoolName;

    void Describe(Fields& f) override {
        Adult::Describe(f);
        f("schoolName", schoolName);
    }

    std::shared_ptr<User> MergeValues(const User* change) const override;
};

}  // namespace Model
