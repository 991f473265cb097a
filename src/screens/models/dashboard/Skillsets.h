/*
 * Carries the titles of skillsets as rows under a model that tells whether there are any.
 */
#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

struct Skillset : UIModelOf<Skillset> {
    PROPERTY(std::string, title);
};

// Rows: `Skillset`.
struct Skillsets : UIModelOf<Skillsets> {
    PROPERTY(bool, hasItems);
};

}  // namespace ScreenModel
