/*
 * Nests three levels: the whole selection has categories as rows, and these have the items, which
 * carry the tick.
 */
#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/lists/SelectSourceCategories.h"

namespace ScreenModel {

struct SelectItem : UIModelOf<SelectItem> {
    PROPERTY(std::string, id);
    PROPERTY(std::string, displayTitle);
    PROPERTY(bool, selected);
};

// Rows: `SelectItem`.
struct SelectCategory : UIModelOf<SelectCategory> {
    PROPERTY(std::string, displayTitle);
    PROPERTY(std::string, id);
};

// Values to tick, by category. Rows: `SelectCategory`.
struct SelectCategories : UIModelOf<SelectCategories> {
    // Ownership is shared, so the source lives at least as long as this model holds it. Null until
    // set.
    PROPERTY(std::shared_ptr<SelectSourceCategories>, sourceCategories);
};

}  // namespace ScreenModel
