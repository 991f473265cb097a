#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

// One level to choose, or "All".
struct LevelSelector : UIModelOf<LevelSelector> {
    PROPERTY(std::string, id);
    PROPERTY(std::string, title);
    PROPERTY(std::string, titleFull);
    PROPERTY(bool, selected);
};

// Rows: `LevelSelector`.
struct LevelSelectorLevels : UIModelOf<LevelSelectorLevels> {
    PROPERTY(std::string, selectedLevelTitle);
    PROPERTY(std::string, selectedLevelId);
};

}  // namespace ScreenModel
