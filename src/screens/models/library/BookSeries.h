#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// Rows: `ShelfBook`, in the order of the series.
struct BookSeries : UIModelOf<BookSeries> {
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
};

}  // namespace ScreenModel
