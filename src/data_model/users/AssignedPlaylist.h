#pragma once

#include "base/DateTime.h"
#include "data_model/DatabaseItem.h"

namespace Model {

// A playlist that somebody gave a child to read.
struct AssignedPlaylist : DatabaseItem {
    Text playlistId;
    std::optional<DateTime> assignmentDate;
    std::optional<DateTime> expDate;
    Text assigneeName;  // who gave it

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("playlistId", playlistId)("assignmentDate", assignmentDate)("expDate", expDate);
        f("assigneeName", assigneeName);
    }
};

}  // namespace Model
