#pragma once

#include "collections/aggregates/BookCollection.h"

struct BookSeriesCacheItem : BookCollection {};

// The series that have at least one book to show, as the last `Update` found them.
namespace BookSeriesCache {

void Update();

const Records<BookSeriesCacheItem>& GetItems();
Record<BookSeriesCacheItem> Find(const std::string& id);

}  // namespace BookSeriesCache
