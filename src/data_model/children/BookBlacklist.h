#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// Books that are hidden for one user.
struct BookBlacklist : UserSpecificData {
    std::vector<std::string> bookIds;

    void Describe(Fields& f) override {
        UserSpecificData::Describe(f);
        f("bookIds", bookIds);
    }
};

}  // namespace Model
