#pragma once

#include "library/shelves/ShelfBuilders.h"

// What the library's tabs show, at the chosen level and in the chosen order. One without tiles says why.
namespace Query {

ShelfPointer ShelfAll();  // featured books first; then books, series and playlists together
ShelfPointer ShelfPlaylists();
ShelfPointer ShelfNew();      // drawn anew at each run, like the next
ShelfPointer ShelfPopular();  // in random order
ShelfPointer ShelfInterests();

// Of all levels.
ShelfPointer ShelfMyBooks();
ShelfPointer ShelfFavourites();
ShelfPointer ShelfContinue();
ShelfPointer ShelfAvailableOffline();
ShelfPointer ShelfSampleBooks();

// Rows of shelves: suggestions, and all that is the user's own.
std::shared_ptr<ScreenModel::ScreenShelves> HomeScreenShelves();
std::shared_ptr<ScreenModel::ScreenShelves> BSScreenShelves();

}  // namespace Query
