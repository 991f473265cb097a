#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// Shown by itself, it has its books as rows: `ShelfBook`.
struct Badge : UIModelOf<Badge> {
    PROPERTY(std::string, title);
    PROPERTY(std::string, id);
    PROPERTY(std::string, description);  // no query sets it
    PROPERTY(bool, claimed);
    PROPERTY(std::string, bookId);
    PROPERTY(DynamicImage, icon);
    PROPERTY(int, order);         // claimed ones come first
    PROPERTY(bool, bookIsHided);  // its book is not in the library
};

// Rows: `Badge`.
struct Badges : UIModelOf<Badges> {};

}  // namespace ScreenModel
