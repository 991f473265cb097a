/*
 * Turns books, series and playlists into the tiles of a shelf. Both a single book and a collection
 * pass through `SetCover`, which settles the cover's shape and works out the size of the cell.
 * `BookTileMaker` adds the active user's signs to a book, while `MakePile` takes over what the
 * collection has added up. The chosen shape is written back into the record, so later tiles of the
 * same record start from it.
 */
#include "collections/tiles/Tiles.h"

#include <array>

#include "collections/Terms.h"
#include "collections/aggregates/BookPlaylistsCache.h"
#include "collections/aggregates/BookSeriesCache.h"
#include "collections/tiles/BookSigns.h"
#include "screens/layout/Mobile.h"
#include "session/Deadline.h"
#include "session/Users.h"

using ScreenModel::ShelfBook;

namespace {

using CoverSize = Model::Book::CoverSize;

// Only the proportion of `width` to a height shapes the picture; the cell's height comes from
// `GetCoverHeight`.
struct Measures {
    float width;
    std::array<float, 3> heights;  // by `CoverSize`
    float pileHeight;              // of the covers that show behind a series or playlist
};

constexpr Measures phone{500, {500, 625, 375}, 56};
constexpr Measures tablet{400, {400, 500, 300}, 45};
constexpr float coverMargin = 23;

const Measures& GetMeasures() { return Mobile::IsMobile() ? phone : tablet; }

const auto& GetCover(const auto& record, CoverSize size) {
    if (size == CoverSize::Tall) return record.coverTallUrls;
    if (size == CoverSize::Short) return record.coverShortUrls;
    return record.coverUrls;
}

DynamicImage MakeCoverImage(const auto& record, CoverSize size) {
    DynamicImage image(GetCover(record, size));
    // All three shapes are offered, whichever was chosen, so that one can stand in for another.
    image.alternatives = {record.coverUrls, record.coverTallUrls, record.coverShortUrls};
    return image;
}

// Drawn by the id: newer records of the catalogue don't rearrange the library.
CoverSize ChooseCoverSize(const auto& record, const std::string& id, bool onlyRectPicture) {
    // `customSize` is mutable, which lets a const record remember its shape; the reference writes
    // straight into it.
    auto& size = record.customSize;
    // This replaces a shape drawn earlier, so later tiles of the same record are square as well,
    // even without `onlyRectPicture`.
    if (onlyRectPicture) size = CoverSize::Regular;
    // Starts at the hash of the id and steps through the shapes until one has a picture: a hash of
    // 7 tries the values 1, 2 and 0. `Regular` is accepted without a picture, which makes sure
    // that the loop ends. A remembered shape whose picture is gone is drawn anew.
    for (std::size_t draw = std::hash<std::string>()(id);
         !size || (size != CoverSize::Regular && !GetCover(record, *size)); ++draw)
        size = static_cast<CoverSize>(draw % 3);
    return *size;
}

void SetCover(ShelfBook& tile, const auto& record, bool onlyRectPicture, float extraHeight) {
    const Measures& measures = GetMeasures();
    const CoverSize size = ChooseCoverSize(record, tile.id, onlyRectPicture);
    tile.coverImage = MakeCoverImage(record, size);
    tile.customCoverWidth = measures.width;
    tile.originalCoverHeight =
        Query::GetCoverHeight(measures.width, measures.heights[static_cast<std::size_t>(size)], coverMargin);
    // `originalCoverHeight` stays without the extra height: a square series tile on a phone has
    // 500 there, 556 here, and a gradient of 278.
    tile.customCoverHeight = tile.originalCoverHeight + extraHeight;
    tile.customGradientHeight = tile.customCoverHeight / 2;
}

std::string WriteDate(const DateTime& date) {
    std::string text = date.ToSortable();
    text.pop_back();  // the zone's letter
    return text;
}

// Holds what is the same for all books of a list.
class BookTileMaker {
public:
    // `book` must not be null.
    std::shared_ptr<ShelfBook> Make(const Record<Model::Book>& book, bool onlyRectPicture) const {
        auto tile = std::make_shared<ShelfBook>();
        tile->plainBookModel = book;
        tile->id = book->GetId();
        tile->title = book->title.value_or("");
        tile->readable = true;
        if (book->publishedAt) tile->publishedDate = WriteDate(*book->publishedAt);
        SetCover(*tile, *book, onlyRectPicture, 0);

        const BookSigns signs = Query::HasSigns(*book, mUser);
        tile->hasAssignedSign = signs.assigned;
        tile->hasReadSign = signs.read;
        tile->inProgress = signs.inProgress;
        tile->favourite = signs.favourite;
        tile->progress = signs.progress;
        tile->hasNewSign = Terms::Holds(book->terms, mNewTag);
        tile->hasLearningMaterial = Query::HasLearningMaterial(*book, mUser);
        return tile;
    }

private:
    // User and tag are read when the maker is constructed, so make a new one for each list; an old
    // one would go on showing the signs of an earlier user.
    Record<Model::User> mUser = Users::GetActive();
    std::string mNewTag = Terms::GetNewTag();
};

template <class Tile>
std::shared_ptr<Tile> MakePile(const BookCollection& collection, bool onlyRectPicture) {
    auto tile = std::make_shared<Tile>();
    tile->id = collection.id;
    tile->title = collection.title;
    tile->readable = true;
    tile->hasNewSign = collection.hasNewSign;
    tile->publishedDate = WriteDate(collection.publishedAt);
    // `collection` has to be the cached item itself and not a copy, since the shape is stored in
    // it and the next build of the cache picks it up from there.
    SetCover(*tile, collection, onlyRectPicture, GetMeasures().pileHeight);
    return tile;
}

}  // namespace

std::shared_ptr<ShelfBook> Query::ConvertBookToShelfBook(const Record<Model::Book>& book,
                                                         bool onlyRectPicture) {
    // A maker for one tile looks up user and tag each time; for a list, `AddShelfBooks` shares one
    // maker among all books.
    return BookTileMaker().Make(book, onlyRectPicture);
}

std::shared_ptr<ScreenModel::ShelfBookVariantSeries> Query::ConvertBookSeriesCahceItemToShelfBook(
    const Record<BookSeriesCacheItem>& series, bool onlyRectPicture) {
    auto tile = MakePile<ScreenModel::ShelfBookVariantSeries>(*series, onlyRectPicture);
    tile->isSeries = true;
    tile->bookSeriesItem = series;
    return tile;
}

std::shared_ptr<ScreenModel::ShelfBookVariantPlaylists> Query::ConvertBookPlaylistsCahceItemToShelfBook(
    const Record<BookPlaylistsCacheItem>& playlist, bool onlyRectPicture) {
    auto tile = MakePile<ScreenModel::ShelfBookVariantPlaylists>(*playlist, onlyRectPicture);
    tile->isPlaylists = true;
    tile->bookPlaylistsItem = playlist;
    tile->hasAssignedSign = playlist->assigned;
    // An assigned playlist without a date shows the sign but gets no deadline texts and no
    // urgency.
    if (playlist->assigned && playlist->assignedExpDate) {
        const Deadline deadline(*playlist->assignedExpDate);
        tile->assignedDaysRemaining = deadline.GetDaysText();
        tile->assignedDaysDeadline = deadline.GetDateText();
        deadline.SetUrgency(*tile);
    }
    return tile;
}

void Query::AddShelfBooks(UIModel::Items& target, const Records<Model::Book>& books, bool onlyRectPicture) {
    const BookTileMaker maker;
    for (const auto& book : books) target.push_back(maker.Make(book, onlyRectPicture));
}

void Query::AddShelfBookSeriesCaches(UIModel::Items& target, const Records<BookSeriesCacheItem>& series) {
    for (const auto& item : series) target.push_back(ConvertBookSeriesCahceItemToShelfBook(item));
}

void Query::AddShelfBookPlaylistsCaches(UIModel::Items& target,
                                        const Records<BookPlaylistsCacheItem>& playlists) {
    for (const auto& item : playlists) target.push_back(ConvertBookPlaylistsCahceItemToShelfBook(item));
}

DynamicImage Query::GetCoverImage(const Model::Book& book) {
    // Goes past `ChooseCoverSize`, so asking for this image doesn't fix the shape of the book's
    // tile.
    return MakeCoverImage(book, CoverSize::Regular);
}

float Query::GetCoverHeight(float width, float height, float margin) {
    // The picture is `width - 2 * margin` wide, and its height shrinks in proportion before the
    // margins are added again. For 500 by 625 with margin 23 that is 625 - 57.5 + 46 = 613.5;
    // inside the margins, 454 by 567.5 keeps the ratio of 1.25.
    return height - height * 2 * margin / width + 2 * margin;
}
