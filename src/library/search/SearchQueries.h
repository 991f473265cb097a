#pragma once

#include "library/shelves/ShelfBuilders.h"
#include "screens/models/library/SearchInput.h"

namespace Query {

// The result of the last search, or all books before the first. Each run starts a new search.
ShelfPointer ShelfSearch();

// The topics that have books at the search's level, by title.
std::shared_ptr<ScreenModel::SearchInput> SearchInput();

}  // namespace Query
