#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// The greeting at the first sight of the library.
struct Welcome : UIModelOf<Welcome> {
    PROPERTY(std::string, header);
    PROPERTY(bool, isStreak);
    PROPERTY(DynamicImage, streakPicture);
};

}  // namespace ScreenModel
