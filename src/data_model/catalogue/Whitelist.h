#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// The books or playlists that may be shown in the country of the device.
struct Whitelist : DatabaseItem {
    std::vector<std::string> bookIds;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("bookIds", bookIds);
    }
};

}  // namespace Model
