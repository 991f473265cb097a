/*
 * Adds a closing test and a deadline to the fields that a playlist shares with a series.
 */
#pragma once

#include "screens/models/library/BookCollectionModel.h"

namespace ScreenModel {

struct BookPlaylists : UIModelOf<BookPlaylists, BookCollectionModel> {
    PROPERTY(bool, hasCompTest);
    PROPERTY(int, pathTypeCompTest);
    PROPERTY(bool, compTestActive);  // every book is read
    PROPERTY(std::string, compTestId);
    PROPERTY(bool, compTestTaken);
    PROPERTY(bool, assigned);
    PROPERTY(bool, hasAssignedDaysDeadline);
    PROPERTY(std::string, assignedDaysDeadline);
    // Three separate flags: whoever sets one has to clear the other two, or an old one stays.
    PROPERTY(bool, deadlineDistant);
    PROPERTY(bool, deadlineNear);
    PROPERTY(bool, deadlineLate);
};

}  // namespace ScreenModel
