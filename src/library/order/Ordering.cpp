/*
 * Sorts books or shelf tiles by the order chosen on a screen, and also draws books at random. Both
 * kinds of list share one path: GetFacts reduces an item to date, title and price, Sort picks key
 * and direction, and SortBy does the sorting. A shuffle is a sort as well, by a hash of each
 * book's id and a number drawn for that call.
 */
#include "library/order/Ordering.h"

#include <algorithm>
#include <limits>

#include "base/Clock.h"
#include "base/Culture.h"
#include "collections/aggregates/BookPlaylistsCache.h"
#include "collections/aggregates/BookSeriesCache.h"
#include "local_db/LocalData.h"
#include "screens/models/library/ShelfBook.h"

namespace {

using enum OrderedView::OrderBy;

// The title is a view into the book or tile, so the facts must not outlive it. SortBy turns them
// into a key at once.
struct Facts {
    std::optional<DateTime> publishedAt;
    std::string_view title;
    bool isFree = false;
};

Facts GetFacts(const Model::Book& book) {
    return {book.publishedAt, book.title ? std::string_view(*book.title) : "", book.isFree.value_or(false)};
}

// The casts aren't checked, so the flags of a tile must agree with its real type. Series and
// playlists leave `isFree` false and thus stand among the paid books under FreeFirst.
Facts GetFacts(const UIModel& row) {
    const auto& tile = static_cast<const ScreenModel::ShelfBook&>(row);
    if (tile.isSeries)
        return {static_cast<const ScreenModel::ShelfBookVariantSeries&>(tile).bookSeriesItem->publishedAt,
                tile.title};
    if (tile.isPlaylists)
        return {
            static_cast<const ScreenModel::ShelfBookVariantPlaylists&>(tile).bookPlaylistsItem->publishedAt,
            tile.title};
    return GetFacts(*tile.plainBookModel);
}

// Takes each key once: that of a title costs far more than a comparison.
template <class List, class GetKey, class Less>
List SortBy(List list, GetKey getKey, Less less) {
    std::vector<std::pair<std::invoke_result_t<GetKey, Facts>, typename List::value_type>> keyed;
    keyed.reserve(list.size());
    for (auto& item : list) {
        // The facts are read from the item, so the key must be made before the item is moved away.
        auto key = getKey(GetFacts(*item));
        keyed.emplace_back(std::move(key), std::move(item));
    }
    std::stable_sort(keyed.begin(), keyed.end(),
                     [&](const auto& a, const auto& b) { return less(a.first, b.first); });
    // The list kept its size when its items were moved out, so each slot can simply be filled
    // again.
    for (std::size_t i = 0; i < list.size(); ++i) list[i] = std::move(keyed[i].second);
    return list;
}

template <class List>
List Sort(List list, OrderedView::OrderBy order) {
    // An item without a date counts as -1: it comes last when the newest are first, and first in
    // PublishedDateAsc.
    const auto date = [](const Facts& facts) { return facts.publishedAt ? facts.publishedAt->ticks : -1; };
    const auto title = [](const Facts& facts) { return Culture::GetSortKey(facts.title); };
    // The digit in front decides before the title does: a free "Zebra" ('0' and its key) precedes
    // a paid "Apple" ('1' and its key).
    const auto price = [&](const Facts& facts) { return (facts.isFree ? '0' : '1') + title(facts); };
    switch (order) {
        case PublishedDateAsc:
            return SortBy(std::move(list), date, std::less());
        case TitleAsc:
            return SortBy(std::move(list), title, std::less());
        case TitleDesc:
            // Sorting with `greater`, rather than reversing an ascending list, keeps equal titles
            // in the order they were given.
            return SortBy(std::move(list), title, std::greater());
        case FreeFirst:
            return SortBy(std::move(list), price, std::less());
        default:
            return SortBy(std::move(list), date, std::greater());
    }
}

}  // namespace

Records<Model::Book> Query::OrderResult(Records<Model::Book> books, OrderedView::ScreenType screenType) {
    return Sort(std::move(books), OrderedView::GetOrderByScreenType(screenType));
}

UIModel::Items Query::OrderResult(UIModel::Items tiles, OrderedView::ScreenType screenType) {
    return Sort(std::move(tiles), OrderedView::GetOrderByScreenType(screenType));
}

Records<Model::Book> Query::ShuffleBooks(Records<Model::Book> books) {
    const std::string draw = std::to_string(Clock::GetRandom(std::numeric_limits<int>::max()));
    std::vector<std::pair<std::size_t, Record<Model::Book>>> drawn;
    // For a given draw the hash depends on the book's own id alone, so other books can't change
    // how two of them compare. The id is still readable here, since `std::move` is just a cast and
    // the book moves when the pair is built.
    for (auto& book : books)
        drawn.emplace_back(std::hash<std::string>()(draw + book->GetId()), std::move(book));
    std::ranges::sort(drawn, {}, [](const auto& each) { return each.first; });
    for (std::size_t i = 0; i < books.size(); ++i) books[i] = std::move(drawn[i].second);
    return books;
}

Records<Model::Book> Query::RandomBooks(int limit) {
    auto books = ShuffleBooks(LocalData::bookTable().GetAll());
    // The cut follows the shuffle, so that any book can be among those kept. With limit 5 and 3
    // books, all 3 stay.
    if (limit > 0 && std::ssize(books) > limit) books.resize(static_cast<std::size_t>(limit));
    return books;
}
