/*
 * Lists the languages to choose from, with a mark on the chosen one.
 */
#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

struct LanguagePickerItem : UIModelOf<LanguagePickerItem> {
    PROPERTY(bool, selected);
    PROPERTY(std::string, id);  // "en" or "cn"
    PROPERTY(std::string, name);
    // A second key beside id; both have to stand for the same language.
    PROPERTY(int, idRaw);
};

// Rows: `LanguagePickerItem`.
struct LanguagePickerItems : UIModelOf<LanguagePickerItems> {
    PROPERTY(std::string, pleaseSelect);
    PROPERTY(std::string, pleaseSelectReg);
};

}  // namespace ScreenModel
