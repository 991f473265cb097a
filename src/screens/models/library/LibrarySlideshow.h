#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

struct LibrarySlideshowBook : UIModelOf<LibrarySlideshowBook> {
    PROPERTY(std::string, id);  // of a book; empty on the slide of a playlist
    PROPERTY(std::string, playlistId);
    PROPERTY(DynamicImage, feauteredImage);
};

// The library's banner. Rows: `LibrarySlideshowBook`.
struct LibrarySlideshow : UIModelOf<LibrarySlideshow> {
    PROPERTY(bool, hasSlides);
};

}  // namespace ScreenModel
