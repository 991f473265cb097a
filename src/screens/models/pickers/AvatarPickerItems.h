/*
 * Offers pictures to choose from, for the user whose id the list carries. The mark belongs to the
 * row, so choosing another one means clearing the old mark too.
 */
#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

struct AvatarPickerItem : UIModelOf<AvatarPickerItem> {
    PROPERTY(bool, selected);
    PROPERTY(std::string, id);
    PROPERTY(DynamicImage, image);
};

// Rows: `AvatarPickerItem`.
struct AvatarPickerItems : UIModelOf<AvatarPickerItems> {
    PROPERTY(std::string, targetUserId);
    PROPERTY(std::string, pleaseSelect);
    PROPERTY(std::string, pleaseSelectReg);
};

}  // namespace ScreenModel
