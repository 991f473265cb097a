/*
 * Bundles the texts, the picture and the linked button of one promotion card.
 */
#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// One step of a promotion.
struct PopupPromo : UIModelOf<PopupPromo> {
    PROPERTY(std::string, title);
    PROPERTY(std::string, description);
    PROPERTY(DynamicImage, image);
    // Has to be set along with image, as it is not derived from it.
    PROPERTY(bool, hasImage);
    PROPERTY(std::string, buttonText);
    PROPERTY(std::string, buttonLink);
};

}  // namespace ScreenModel
