// The screens of one series and of one playlist.

#include <algorithm>
#include <cstdio>

#include "base/Culture.h"
#include "collections/Terms.h"
#include "collections/aggregates/BookPlaylistsCache.h"
#include "collections/aggregates/BookSeriesCache.h"
#include "collections/tiles/SuccessRate.h"
#include "collections/tiles/Tiles.h"
#include "data_model/children/CompTest.h"
#include "data_model/providers/ITermProvider.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryConstants.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/Wording.h"
#include "screens/layout/Mobile.h"
#include "screens/models/library/BookPlaylists.h"
#include "screens/models/library/BookSeries.h"
#include "session/Deadline.h"
#include "session/Users.h"

namespace Query {
namespace {

using Tiles = std::vector<std::shared_ptr<ScreenModel::ShelfBook>>;

std::string GetRunTime(float runTime) {
    // Clamped before the cast, because converting a float that doesn't fit an int is undefined. A
    // negative time becomes 0, and 3725.9 becomes 3725, which reads "1:02:05".
    const int seconds = static_cast<int>(std::clamp(runTime, 0.0f, 1e9f));
    char text[24];
    std::snprintf(text, sizeof text, "%d:%02d:%02d", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
    return text;
}

std::string GetLevelRange(const Terms::Ids& levels) {
    std::vector<std::string> titles;
    for (const auto& term : LocalData::termProvider().GetLevelTerms()) {
        if (Terms::Holds(levels, term->GetId())) titles.push_back(term->title.value_or(""));
    }
    // `minmax` must not be given an empty range, so this test has to come first.
    if (titles.empty()) return "";
    // Lowest and highest go by comparing the titles, not by the order of the terms: "C", "A", "B"
    // give the range from "A" to "C". A single level is written once, without the dash.
    const auto [first, last] =
        std::ranges::minmax(titles, [](const auto& a, const auto& b) { return Culture::Compare(a, b) < 0; });
    return Wording::Fill("book_level", {first}) +
           (first == last ? "" : " - " + Wording::Fill("book_level", {last}));
}

// Fills what series and playlists have in common. The queries return before this call when the
// collection is missing, so `isFound` is set for real ones alone.
void SetFacts(ScreenModel::BookCollectionModel& model, const BookCollection& collection,
              const Record<Model::ImageUrl>& picture) {
    model.isFound = true;
    model.id = collection.id;
    model.title = collection.title;
    model.description = collection.description;
    model.hasFeaturedImage = picture && !Mobile::IsMobile();
    if (model.hasFeaturedImage) model.featuredImage = DynamicImage(picture);
    // Counts the ids that the collection lists, including those for which MakeTiles finds no book.
    const std::size_t count = collection.books.size();
    model.bookCount =
        Wording::Fill(count < 2 ? "book_count_one" : "book_count_many", {std::to_string(count)});
    model.hasReadTime = collection.runTime > 0;
    model.readTime = GetRunTime(collection.runTime);
    model.levels = GetLevelRange(collection.levels);
    model.hasLevels = !model.levels.empty();
}

// Keeps the order of the collection and passes over ids that the book table doesn't have, so a
// tile's index can be lower than the book's place in the list. The result may be empty.
Tiles MakeTiles(const BookCollection& collection) {
    const auto user = Users::GetActive();
    Tiles tiles;
    for (const std::string& id : collection.books) {
        const auto book = LocalData::bookTable().GetById(id);
        if (!book) continue;
        // The tile is completed before it leaves here, since MarkNext and SetCompTest go by its
        // `hasReadSign`.
        SetupShelfBookSuccessRate(*tiles.emplace_back(ConvertBookToShelfBook(book, true)), *book, user);
    }
    return tiles;
}

// The first that isn't read; none after the last.
std::shared_ptr<ScreenModel::ShelfBook> MarkNext(ScreenModel::BookCollectionModel& model,
                                                 const Tiles& tiles) {
    // Looks for the first false `hasReadSign`, even if later books were read: read, unread, read
    // gives the second. When all are read, the model stays untouched and the answer is null.
    const auto next = std::ranges::find(tiles, false, &ScreenModel::ShelfBook::hasReadSign);
    if (next == tiles.end()) return nullptr;
    (*next)->outlined = true;
    model.nextPlayBookId = (*next)->id;
    model.hasNextPlayBook = true;
    return *next;
}

// Needs the `id` that SetFacts puts in the model, as the test is searched by it. The tiles must
// not be empty, because `all_of` is true for none and the test would count as reached.
void SetCompTest(ScreenModel::BookPlaylists& model, const Tiles& tiles, const Model::Child& child) {
    model.hasCompTest = true;
    model.compTestActive = std::ranges::all_of(tiles, &ScreenModel::ShelfBook::hasReadSign);
    // The test takes the place after the last book: five books stand at 0 to 4 and the test at 5.
    model.pathTypeCompTest = GetPathType(static_cast<int>(tiles.size()), model.compTestActive);
    if (!model.compTestActive) return;
    const auto test = LocalData::compTestsTable().SelectItem([&](const Model::CompTest& row) {
        return row.userId == child.GetId() && row.playlistID == model.id;
    });
    // All books are read but the test isn't there yet: `compTestActive` stays true with no id,
    // which BookPlaylistsCompTest shows as an active stone with an inactive button.
    if (!test) return;
    model.compTestId = test->GetId();
    model.compTestTaken = test->IsAnswered();
}

void SetAssignment(ScreenModel::BookPlaylists& model, const BookPlaylistsCacheItem& playlist) {
    model.assigned = playlist.assigned;
    // A playlist can be assigned without a date; then the deadline fields keep their defaults.
    if (!playlist.assigned || !playlist.assignedExpDate) return;
    const Deadline deadline(*playlist.assignedExpDate);
    model.hasAssignedDaysDeadline = true;
    model.assignedDaysDeadline = deadline.GetDateText();
    deadline.SetUrgency(model);
}

}  // namespace

std::shared_ptr<ScreenModel::BookSeries> BookSeries(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::BookSeries>();
    const auto series = BookSeriesCache::Find(params.GetText("bookSeriesId"));
    if (!series) return model;
    SetFacts(*model, *series, series->featuredImageUrls);

    const Tiles tiles = MakeTiles(*series);
    model->items.assign(tiles.begin(), tiles.end());
    // The answer isn't needed here, as a series has no path; what counts is the mark on the tile
    // and the id in the model.
    MarkNext(*model, tiles);
    return model;
}
REGISTER_QUERY(BookSeries, ScreenModel::ShelfBook);

std::shared_ptr<ScreenModel::BookPlaylists> BookPlaylists(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::BookPlaylists>();
    const std::string id = params.GetText("bookPlaylistsId");
    if (id.empty()) return model;
    // Has to precede the search, so that Find works on the updated cache.
    BookPlaylistsCache::Update();
    const auto playlist = BookPlaylistsCache::Find(id);
    if (!playlist) return model;
    SetFacts(*model, *playlist, playlist->featuredTopImageUrls);
    SetAssignment(*model, *playlist);

    const Tiles tiles = MakeTiles(*playlist);
    // The facts and the assignment are kept, but without books there is neither a path nor a test.
    if (tiles.empty()) return model;
    model->items.assign(tiles.begin(), tiles.end());
    const auto child = Users::GetActiveChild();
    // The test belongs to a child, whose id finds it. For anyone else `hasCompTest` keeps its
    // default.
    if (child && playlist->compTestGeneration) SetCompTest(*model, tiles, *child);

    const auto next = MarkNext(*model, tiles);
    for (int i = 0; i < std::ssize(tiles); ++i) {
        const auto& tile = tiles[std::size_t(i)];
        // Relies on SetCompTest having run. On a path with a test no book gets the flag, not even
        // the next one; it is left to the test's own piece, once all books are read. If nothing is
        // next, `next` is null and equals no tile.
        tile->pathType = GetPathType(i, tile == next && !model->hasCompTest);
    }
    return model;
}
REGISTER_QUERY(BookPlaylists, ScreenModel::ShelfBook);

}  // namespace Query
