/*
 * Rebuilds the list of series from its table and holds it until the next `Update`, so lookups in
 * between don't read the table.
 */
#include "collections/aggregates/BookSeriesCache.h"

#include "data_model/catalogue/BookSeries.h"
#include "local_db/LocalData.h"

namespace {

CollectionList<BookSeriesCacheItem> series;

}  // namespace

void BookSeriesCache::Update() {
    // The old list must last through the loop, because `Build` takes each tile's shape from it.
    const auto earlier = std::exchange(series, {});
    const auto rows = LocalData::bookSeriesTable().GetAll();
    const CollectionBuilder builder(rows);
    for (const auto& row : rows) {
        auto item = builder.Build(*row, earlier.Find(row->GetId()));
        if (!item->books.empty()) series.Add(std::move(item));
    }
}

const Records<BookSeriesCacheItem>& BookSeriesCache::GetItems() { return series.GetItems(); }

Record<BookSeriesCacheItem> BookSeriesCache::Find(const std::string& id) { return series.Find(id); }
