#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// What the screens of a series and of a playlist both show. Rows: `ShelfBook`, in reading order.
struct BookCollectionModel : UIModel {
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
    PROPERTY(std::string, nextPlayBookId);  // the first unread one
    PROPERTY(bool, hasNextPlayBook);
};

}  // namespace ScreenModel
