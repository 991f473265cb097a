#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// One playlist. Rows: `ShelfBook`, in the order of its path.
struct BookPlaylists : UIModelOf<BookPlaylists> {
    PROPERTY(bool, isFound);
    PROPERTY(std::string, id);
    PROPERTY(std::string, title);
    PROPERTY(std::string, description);
    PROPERTY(DynamicImage, featuredImage);
    PROPERTY(bool, hasFeaturedImage);
    PROPERTY(std::string, bookCount);
    PROPERTY(std::string, levels);
    PROPERTY(bool, hasLevels);
    PROPERTY(std::string, readTime);  // "1:02:05"
    PROPERTY(bool, hasReadTime);
    PROPERTY(std::string, nextPlayBookId);  // the first unread one, else the last
    PROPERTY(bool, hasCompTest);
    PROPERTY(int, pathTypeCompTest);
    PROPERTY(bool, compTestActive);  // every book is read
    PROPERTY(std::string, compTestId);
    PROPERTY(bool, assigned);
    PROPERTY(bool, hasAssignedDaysDeadline);
    PROPERTY(std::string, assignedDaysDeadline);
    PROPERTY(bool, deadlineDistant);
    PROPERTY(bool, deadlineNear);
    PROPERTY(bool, deadlineLate);
};

}  // namespace ScreenModel
