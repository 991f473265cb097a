/*
 * Answers the queries behind the library's tabs and behind two screens made of several shelves. A
 * tab selects its books, series or playlists, in many cases through a LevelFilter, orders or
 * shuffles them, and lets OrSay add a translated text in case nothing was found. The two screens
 * collect shelves from the builders through AddShelf, so the order of those calls is the order on
 * the screen. Results aren't kept between runs, so a tab with a random draw can change each time.
 */
#include "library/shelves/ShelfQueries.h"

#include <algorithm>
#include <unordered_set>

#include "base/Logging.h"
#include "base/Unicode.h"
#include "collections/Terms.h"
#include "collections/aggregates/BookPlaylistsCache.h"
#include "collections/aggregates/BookSeriesCache.h"
#include "collections/tiles/Tiles.h"
#include "data_model/catalogue/Popular.h"
#include "data_model/catalogue/Shelf.h"
#include "data_model/children/SpecialBook.h"
#include "data_model/providers/IConfigDataProvider.h"
#include "library/order/Ordering.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "session/ChosenLevels.h"
#include "session/Topics.h"
#include "session/Users.h"

using ScreenModel::ScreenShelves;
using ScreenModel::ShelfBook;

namespace Query {
namespace {

using Books = Records<Model::Book>;

constexpr auto library = OrderedView::ScreenType::Library;
constexpr std::size_t longestPick = 20;  // of new books, and of popular ones
constexpr std::size_t taggedAmongPopular = 5;
constexpr int recommendationCount = 10;
// A child with this many hidden levels has none left to choose from, which ShelfAll checks for.
constexpr std::size_t levelCount = 9;

// The text is looked up in either case, and dropped by ApplyNoBookText when the shelf has tiles.
ShelfPointer OrSay(ShelfPointer shelf, std::string_view textId) {
    return ApplyNoBookText(std::move(shelf), TranslationManager::GetTranslation(textId));
}

// The filter is made once for the whole pass. The level is checked first, so isWanted only sees
// books that the level accepts.
Books SelectOfLevel(const Predicate<Model::Book>& isWanted) {
    const LevelFilter level;
    return LocalData::bookTable().SelectItems(
        [&](const Model::Book& book) { return level.Accepts(book.terms) && isWanted(book); });
}

// Serves both series and playlists, which carry their levels in a field of the same name. The list
// is taken by value, so removing items from it doesn't touch the cache's own list.
template <class Item>
Records<Item> KeepOfLevel(Records<Item> collections) {
    const LevelFilter level;
    std::erase_if(collections, [&](const auto& item) { return !level.Accepts(item->levels); });
    return collections;
}

// Shuffling comes before cutting, which makes the result a random pick and not just the first
// books in random order. The smaller of both sizes is used because resize would otherwise fill up
// with empty records: 12 books with a count of 20 stay 12.
Books Draw(Books books, std::size_t count) {
    books = ShuffleBooks(std::move(books));
    books.resize(std::min(books.size(), count));
    return books;
}

Books DrawTagged(const std::string& tag, std::size_t count) {
    return Draw(SelectOfLevel([&](const Model::Book& book) { return Terms::Holds(book.terms, tag); }), count);
}

// A child can have several rows; their books are joined in the order of the rows.
Books GetSpecialBooks(const Model::Child& child) {
    Books books;
    for (const auto& special : LocalData::specialBooksTable().GetAll()) {
        if (special->userId == child.id)
            books.insert(books.end(), special->books.begin(), special->books.end());
    }
    return books;
}

// Books, series and playlists go into one list before OrderResult, so that they are sorted among
// each other and not kind by kind. Both caches must be updated before their items are read.
UIModel::Items MakeTilesOfLevel() {
    BookSeriesCache::Update();
    BookPlaylistsCache::Update();
    UIModel::Items tiles;
    AddShelfBooks(tiles, SelectOfLevel([](const Model::Book&) { return true; }));
    AddShelfBookSeriesCaches(tiles, KeepOfLevel(BookSeriesCache::GetItems()));
    AddShelfBookPlaylistsCaches(tiles, KeepOfLevel(BookPlaylistsCache::GetItems()));
    return OrderResult(std::move(tiles), library);
}

// The partition is stable, so the chosen order survives within both groups: from A, B, C, D with B
// and D featured comes B, D, A, C. A tile without a plainBookModel counts as not featured. Each
// tile must be a ShelfBook, as the cast doesn't check it.
void PutFeaturedFirst(UIModel::Items& tiles) {
    const std::string tag = Terms::GetFeaturedTag();
    std::stable_partition(tiles.begin(), tiles.end(), [&](const auto& tile) {
        const auto& book = static_cast<const ShelfBook&>(*tile).plainBookModel;
        return book && Terms::Holds(book->terms, tag);
    });
}

// With a single level chosen, only the rows of that level count; otherwise the rows of all levels
// are merged. The set keeps an id once, even if several rows list it.
std::unordered_set<std::string> GetPopularIds() {
    const std::string level = ChosenLevels::library.Get();
    const bool isOneLevel = LevelFilter(level).IsOn();
    std::unordered_set<std::string> ids;
    for (const auto& row : LocalData::popularBooksTable().GetAll()) {
        if (!isOneLevel || row->levelTermId == level) ids.insert(row->bookIds.begin(), row->bookIds.end());
    }
    return ids;
}

// The books stay in the order in which the row lists their ids, and those not visible are left
// out.
ShelfPointer MakeServerShelf(const Model::Shelf& row) {
    Books books;
    for (const std::string& id : row.bookIds) {
        if (auto book = LocalData::FindVisibleBook(id)) books.push_back(std::move(book));
    }
    return MakeShelf(books, row.title.value_or(""));
}

}  // namespace

ShelfPointer ShelfAll() {
    const auto child = Users::GetActiveChild();
    // This child gets the special books instead of the catalogue, and they are neither ordered nor
    // multiplied.
    if (child && child->hiddenLevels && child->hiddenLevels->size() == levelCount)
        return OrSay(MakeShelf(GetSpecialBooks(*child)), "the_books_your_teacher_assigned_to_you");

    UIModel::Items tiles = MakeTilesOfLevel();
    // When free books are to come first, moving featured ones to the front would put some that
    // aren't free before them.
    if (OrderedView::GetOrderByScreenType(library) != OrderedView::OrderBy::FreeFirst)
        PutFeaturedFirst(tiles);

    auto shelf = MakeShelf({});
    // The whole list is repeated as often as the configuration says, and at least once: 40 tiles
    // with a multiplier of 3 make 120 items, while 0 or a negative number leaves 40.
    for (int copies = std::max(LocalData::configDataTable().GetInt("bookMultiplier"), 1); copies > 0;
         --copies)
        shelf->items.insert(shelf->items.end(), tiles.begin(), tiles.end());
    return OrSay(shelf, "library_no_books");
}
REGISTER_QUERY(ShelfAll, ShelfBook);

ShelfPointer ShelfPlaylists() {
    BookPlaylistsCache::Update();
    auto shelf = MakeShelf({});
    AddShelfBookPlaylistsCaches(shelf->items, KeepOfLevel(BookPlaylistsCache::GetItems()));
    shelf->items = OrderResult(std::move(shelf->items), library);
    return OrSay(shelf, "library_no_playlists");
}
REGISTER_QUERY(ShelfPlaylists, ShelfBook);

ShelfPointer ShelfNew() {
    // The draw happens before the ordering. The chosen order therefore sorts the drawn books but
    // has no say in which ones are drawn.
    return OrSay(MakeShelf(OrderResult(DrawTagged(Terms::GetNewTag(), longestPick), library)),
                 "library_no_new_books");
}
REGISTER_QUERY(ShelfNew, ShelfBook);

// Tagged books come first, up to five, and listed ones fill the remaining places. With five tagged
// books there is room for 15 listed ones, with two for 18.
ShelfPointer ShelfPopular() {
    Books books = DrawTagged(Terms::GetPopularTag(), taggedAmongPopular);
    auto ids = GetPopularIds();
    // Books already drawn by their tag are taken off the list, or they could appear twice.
    for (const auto& book : books) ids.erase(book->GetId());
    const auto isListed = [&](const Model::Book& book) { return book.id && ids.contains(*book.id); };
    const Books listed = Draw(LocalData::bookTable().SelectItems(isListed), longestPick - books.size());
    books.insert(books.end(), listed.begin(), listed.end());
    // Shuffled once more, so that the tagged books don't all stand at the front.
    return OrSay(MakeShelf(ShuffleBooks(std::move(books))), "library_no_popular_books");
}
REGISTER_QUERY(ShelfPopular, ShelfBook);

ShelfPointer ShelfInterests() {
    const Terms::Ids topics = Topics::GetInterests();
    // One topic in common is enough for a book to be taken.
    const Books books =
        SelectOfLevel([&](const Model::Book& book) { return Terms::HoldsAny(book.terms, topics); });
    return OrSay(MakeShelf(OrderResult(books, library)), "library_no_books");
}
REGISTER_QUERY(ShelfInterests, ShelfBook);

// The parents' books are on the tab, too, in a shelf of their own.
ShelfPointer ShelfMyBooks() {
    auto shelf = GetAssignedBooksShelf();
    // If the parents have recommended something, the tab isn't empty, and the shelf goes back
    // without a text even when it has no tiles.
    if (!GetRecommendedBooksShelf()->items.empty()) return shelf;
    return OrSay(std::move(shelf), "the_books_your_teacher_assigned_to_you");
}
REGISTER_QUERY(ShelfMyBooks, ShelfBook);

ShelfPointer ShelfFavourites() {
    return OrSay(GetFavouriteBooksShelf(), "your_favourite_books_will_appear_here");
}
REGISTER_QUERY(ShelfFavourites, ShelfBook);

ShelfPointer ShelfContinue() { return OrSay(GetContinueBooksShelf(), "library_no_begun_books"); }
REGISTER_QUERY(ShelfContinue, ShelfBook);

ShelfPointer ShelfAvailableOffline() {
    return OrSay(GetAvailableOfflineBooksShelf(), "library_no_offline_books");
}
REGISTER_QUERY(ShelfAvailableOffline, ShelfBook);

// No text is set here for an empty result.
ShelfPointer ShelfSampleBooks() { return MakeShelf(LocalData::GetSampleBooks()); }
REGISTER_QUERY(ShelfSampleBooks, ShelfBook);

// The four tabs for topics are always hidden.
static std::shared_ptr<ScreenModel::ShelfTopic> GetShelfTopic() {
    return std::make_shared<ScreenModel::ShelfTopic>();
}
// One function serves four query names, so the entries are written out by hand.
static const QueryType topicQueries[] = {QueryType::Of<&GetShelfTopic, ShelfBook>("ShelfTopic0"),
                                         QueryType::Of<&GetShelfTopic, ShelfBook>("ShelfTopic1"),
                                         QueryType::Of<&GetShelfTopic, ShelfBook>("ShelfTopic2"),
                                         QueryType::Of<&GetShelfTopic, ShelfBook>("ShelfTopic3")};

std::shared_ptr<ScreenShelves> HomeScreenShelves() {
    auto shelves = std::make_shared<ScreenShelves>();
    AddShelf(*shelves, GetRecommendedCountedBooksShelf(recommendationCount));
    for (const auto& row : LocalData::shelvesTable().GetAll()) {
        // The screen's name is compared in lower case, and a row without one doesn't match. A
        // matching shelf is added directly and not through AddShelf, so it stays even when none of
        // its books is visible.
        if (Unicode::ToLower(row->screen.value_or("")) == "home")
            shelves->items.push_back(MakeServerShelf(*row));
    }
    for (const std::string& topic : Topics::GetInterests())
        AddShelf(*shelves, GetInterestedTopicShelf(topic));
    LogInfo("HomeScreenShelves query run");
    return shelves;
}
REGISTER_QUERY(HomeScreenShelves, ScreenModel::Shelf, ShelfBook);

std::shared_ptr<ScreenShelves> BSScreenShelves() {
    auto shelves = std::make_shared<ScreenShelves>();
    // Recommendations and assignments are shown to children only. The shelves after them are tried
    // for whoever is active.
    if (Users::GetActiveChild()) {
        AddShelf(*shelves, GetRecommendedBooksShelf());
        AddShelf(*shelves, GetAssignedBooksShelf());
    }
    AddShelf(*shelves, GetFavouriteBooksShelf());
    AddShelf(*shelves, GetReadLaterBooksShelf());
    AddShelf(*shelves, GetContinueBooksShelf());
    AddShelf(*shelves, GetAvailableOfflineBooksShelf());
    LogInfo("BSScreenShelves query run");
    return shelves;
}
REGISTER_QUERY(BSScreenShelves, ScreenModel::Shelf, ShelfBook);

}  // namespace Query
