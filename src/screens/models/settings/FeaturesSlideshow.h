/*
 * Carries the slides that present features, each with a title, a description and a picture.
 */
#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

struct FeaturesSlideshowSlide : UIModelOf<FeaturesSlideshowSlide> {
    PROPERTY(std::string, title);
    PROPERTY(std::string, description);
    PROPERTY(DynamicImage, image);

    // Names the title alone: "Reading" gives "FeaturesSlideshow: Title:[Reading]".
    std::string ToString() const { return "FeaturesSlideshow: Title:[" + title + "]"; }
};

// Rows: `FeaturesSlideshowSlide`.
struct FeaturesSlideshow : UIModelOf<FeaturesSlideshow> {};

}  // namespace ScreenModel
