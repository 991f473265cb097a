#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// The greeting at the first sight of the library.
struct Welcome : UIModelOf<Welcome> {
    PROPERTY(std::string, header);
    PROPERTY(std::string, greeting);  // the same words, with the punctuation of the language
    PROPERTY(bool, isStreak);
    PROPERTY(DynamicImage, streakPicture);
};

}  // namespace ScreenModel
