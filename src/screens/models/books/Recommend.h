#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

struct RecommendChild : UIModelOf<RecommendChild> {
    PROPERTY(std::string, id);
    PROPERTY(std::string, name);
    PROPERTY(bool, selected);
    PROPERTY(std::string, monogram);
    PROPERTY(bool, hasAvatar);
    PROPERTY(DynamicImage, avatarImage);
};

// Whom a grown-up recommends a book to. Rows: `RecommendChild`.
struct Recommend : UIModelOf<Recommend> {
    PROPERTY(std::string, bookId);
};

}  // namespace ScreenModel
