#pragma once

#include "base/DateTime.h"
#include "data_model/DatabaseItem.h"

namespace Model {

// A message for one user.
struct Notification : UserSpecificData {
    Text from;
    Text message;
    Text link;  // into the program
    Text type;
    bool read = false;
    DateTime createdAt;

    void Describe(Fields& f) override {
        UserSpecificData::Describe(f);
        f("from", from)("message", message)("link", link)("type", type)("read", read);
        f("createdAt", createdAt);
    }
};

}  // namespace Model
