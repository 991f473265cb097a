/*
 * Carries the texts, cover and audio path of one book as plain properties, with no logic of its
 * own.
 */
#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// The book that is listened to.
struct AudioBookData : UIModelOf<AudioBookData> {
    PROPERTY(std::string, id);
    PROPERTY(std::string, description);
    PROPERTY(std::string, author);
    PROPERTY(DynamicImage, coverImage);
    PROPERTY(std::string, bookSeriesId);
    PROPERTY(std::string, audioFilePath);
    PROPERTY(std::string, title);
};

}  // namespace ScreenModel
