// What the screens after the last page show: the rewards, and what to read next.

#include <algorithm>

#include "collections/aggregates/BookPlaylistsCache.h"
#include "collections/aggregates/BookSeriesCache.h"
#include "collections/tiles/Tiles.h"
#include "library/next_books/SimilarBooks.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/layout/Mobile.h"
#include "screens/models/books/BookRecommend.h"
#include "screens/models/books/BookRewards.h"
#include "session/Users.h"

namespace Query {
namespace {

// Gives the first visible book after this one in the collection's order. The result is null when
// the collection or the book is unknown, when the book is not in the collection, and when no
// visible one follows.
Record<Model::Book> GetNextBook(const std::string& bookId, const Record<BookCollection>& collection) {
    if (!collection || !LocalData::bookTable().GetById(bookId)) return nullptr;
    const auto& ids = collection->books;
    // The step forward is part of the condition, so the book itself is never returned, and the
    // first test keeps the iterator from going past the end. With a, b, c, d, starting from b with
    // c hidden, the loop tries c, finds nothing, and returns d.
    for (auto id = std::ranges::find(ids, bookId); id != ids.end() && ++id != ids.end();) {
        if (auto book = LocalData::FindVisibleBook(*id)) return book;
    }
    return nullptr;
}

Record<Model::Book> GetNextBookInSeries(const QueryParams& params) {
    return GetNextBook(params.GetText("bookId"), BookSeriesCache::Find(params.GetText("bookSeriesId")));
}

Record<Model::Book> GetNextBookInPlaylists(const QueryParams& params) {
    return GetNextBook(params.GetText("bookId"), BookPlaylistsCache::Find(params.GetText("bookPlaylistsId")));
}

// Writes to title and image only when the badge exists; otherwise both keep what they held.
bool ShowBadge(const std::string& badgeId, std::string& title, DynamicImage& image) {
    const auto badge = LocalData::badgeTable().GetById(badgeId);
    if (!badge) return false;
    title = badge->title.value_or("");
    image = DynamicImage(badge->iconUrls, true, true);
    return true;
}

}  // namespace

std::shared_ptr<ScreenModel::BookRewards> BookRewards(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::BookRewards>();
    const std::string bookId = params.GetText("bookId");
    if (bookId.empty()) return model;
    model->alreadyClaimed = params.GetFlag("alreadyClaimed");
    model->rewardsShown = params.GetFlag("rewardsShown");
    model->rewardsShownPlaylist = params.GetFlag("rewardsShownPlaylist");
    model->bookSeriesId = params.GetText("bookSeriesId");
    model->bookPlaylistsId = params.GetText("bookPlaylistsId");
    // The flags and ids are copied before this lookup, so a screen for an unknown book still gets
    // back what it was opened with.
    const auto book = LocalData::bookTable().GetById(bookId);
    if (!book) return model;

    // A book worth 50 points shows "50x".
    model->earnedTokens = std::to_string(book->experiencePoints) + "x";
    model->hasBadge = book->badges && ShowBadge(book->badges->GetId(), model->badgeTitle, model->badgeImage);
    const auto playlist = BookPlaylistsCache::Find(model->bookPlaylistsId);
    // Finding the playlist is not enough: its badge is looked up only when the caller asks for the
    // playlist's rewards as well.
    if (playlist && model->rewardsShownPlaylist) {
        model->hasPlaylistBadge =
            ShowBadge(playlist->badgeId, model->playlistBadgeTitle, model->playlistBadgeImage);
    }
    // Overrides the flag that came with the parameters: rewards are shown only to an active child,
    // and only while they are unclaimed. The badge fields filled in above are not cleared.
    if (!Users::GetActiveChild() || model->alreadyClaimed) model->rewardsShown = false;
    return model;
}
REGISTER_QUERY(BookRewards);

std::shared_ptr<ScreenModel::BookRecommend> BookRecommend(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::BookRecommend>();
    const std::string bookId = model->targetBookId = params.GetText("bookId");
    if (bookId.empty() || !LocalData::bookTable().GetById(bookId)) return model;

    // The next book, which has a place of its own, is one of the four.
    auto next = GetNextBookInSeries(params);
    // The series goes first; the playlist is asked only when the series has no further book.
    if (!next) next = GetNextBookInPlaylists(params);
    const std::size_t limit = next ? 3 : 4;
    // Takes its list by value, so it can remove and trim freely. The next book is removed before
    // the cut: four books that include it leave three, and four without it are cut to three. This
    // is why both searches below ask for four even when the limit is three.
    const auto withoutNext = [&](Records<Model::Book> books) {
        if (next) std::erase_if(books, [&](const auto& book) { return book->id == next->id; });
        books.resize(std::min(books.size(), limit));
        return books;
    };
    auto books = withoutNext(SimilarBooks::FindRecommended(bookId, 4));
    // A list that is too short is replaced and not topped up. With a limit of 4, three recommended
    // books are given up for the result of FindForReader, which may itself hold fewer than the
    // limit.
    if (books.size() < limit) books = withoutNext(SimilarBooks::FindForReader(bookId, 4));
    AddShelfBooks(model->items, books, true);

    model->header = TranslationManager::GetTranslation("book_rec_did_you") +
                    (Mobile::IsMobile() ? " " : "\n") + "<b>" +
                    TranslationManager::GetTranslation("book_rec_you_ll") + "</b>";
    return model;
}
REGISTER_QUERY(BookRecommend, ScreenModel::ShelfBook);

std::shared_ptr<ScreenModel::BookRecommendSeries> BookRecommendSeries(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::BookRecommendSeries>();
    model->bookSeriesId = params.GetText("bookSeriesId");
    // When no visible book follows, the model goes out with the series id alone and no items.
    if (const auto next = GetNextBookInSeries(params)) {
        model->hasNextBookInSeries = true;
        model->nextBookId = next->GetId();
        model->items.push_back(ConvertBookToShelfBook(next, true));
    }
    return model;
}
REGISTER_QUERY(BookRecommendSeries, ScreenModel::ShelfBook);

std::shared_ptr<ScreenModel::BookRecommendPlaylists> BookRecommendPlaylists(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::BookRecommendPlaylists>();
    model->bookPlaylistsId = params.GetText("bookPlaylistsId");
    // Does for the playlist what BookRecommendSeries does for the series. The two look
    // independently, so both can offer a book at the same time.
    if (const auto next = GetNextBookInPlaylists(params)) {
        model->hasNextBookInPlaylists = true;
        model->nextBookId = next->GetId();
        model->items.push_back(ConvertBookToShelfBook(next, true));
    }
    return model;
}
REGISTER_QUERY(BookRecommendPlaylists, ScreenModel::ShelfBook);

}  // namespace Query
