#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

struct RecommendChild : UIModelOf<RecommendChild> {
    PROPERTY(std::string, id);
    PROPERTY(std::string, name);
    PROPERTY(bool, selected);
};

// Whom a grown-up recommends a book to. Rows: `RecommendChild`.
struct Recommend : UIModelOf<Recommend> {
    PROPERTY(std::string, bookId);
};

}  // namespace ScreenModel
