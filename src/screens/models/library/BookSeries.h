/*
 * Gives a series its own model type, adding nothing to the shared fields.
 */
#pragma once

#include "screens/models/library/BookCollectionModel.h"

namespace ScreenModel {

struct BookSeries : UIModelOf<BookSeries, BookCollectionModel> {};

}  // namespace ScreenModel
