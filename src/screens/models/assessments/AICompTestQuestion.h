#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"
#include "screens/models/library/Shelf.h"

namespace ScreenModel {

// The head of a comprehension test, with its books.
struct AICompTestQuestion : UIModelOf<AICompTestQuestion> {
    PROPERTY(std::string, testId);
    PROPERTY(std::string, title);
    PROPERTY(DynamicImage, coverImage);
    PROPERTY(std::shared_ptr<Shelf>, booksInTest);
    PROPERTY(std::vector<DynamicImage>, coverImages);
    PROPERTY(std::vector<std::string>, bookIds);
    PROPERTY(bool, isMultiBookTest);
};

}  // namespace ScreenModel
