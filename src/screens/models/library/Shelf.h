/*
 * Models shelves in two levels, a screen's shelves and the books on each, with a variant that adds
 * a topic's picture and a tab flag.
 */
#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// Rows: `ShelfBook`.
struct Shelf : UIModelOf<Shelf> {
    PROPERTY(std::string, title);
    // Set it together with noBookText; neither follows from the other.
    PROPERTY(bool, hasNoBookText);
    PROPERTY(std::string, noBookText);
};

struct ShelfTopic : UIModelOf<ShelfTopic, Shelf> {
    PROPERTY(bool, tabVisible);
    PROPERTY(DynamicImage, topicImage);
};

// Rows: `Shelf`.
struct ScreenShelves : UIModelOf<ScreenShelves> {};

}  // namespace ScreenModel
