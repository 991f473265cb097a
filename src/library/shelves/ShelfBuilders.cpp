/*
 * Builds the titled shelves of book tiles out of the local tables, anew at each call. The usual
 * path is a predicate, over the user's book records or over the book table, whose matches go
 * through OrderResult into MakeTitled and from there into MakeShelf. Assigned books and playlists
 * take another path, since both become tiles first and are ordered together. An empty selection is
 * a normal result here: AddShelf leaves such a shelf out of a screen, and ApplyNoBookText gives it
 * a text instead.
 */
#include "library/shelves/ShelfBuilders.h"

#include <algorithm>
#include <unordered_set>

#include "book_delivery/LrrHandler.h"
#include "collections/Terms.h"
#include "collections/aggregates/BookPlaylistsCache.h"
#include "collections/tiles/BookSigns.h"
#include "collections/tiles/Tiles.h"
#include "data_model/providers/IBookUserDataTable.h"
#include "data_model/providers/ITermProvider.h"
#include "library/order/Ordering.h"
#include "library/shelves/AssignmentData.h"
#include "local_db/LocalData.h"
#include "screens/framework/translation/TranslationManager.h"
#include "session/DashboardChild.h"
#include "session/Topics.h"
#include "session/Users.h"

namespace Query {
namespace {

using Books = Records<Model::Book>;
using Model::BookUserData;

ShelfPointer MakeTitled(std::string_view titleId, const Books& books) {
    return MakeShelf(books, TranslationManager::GetTranslation(titleId));
}

// Takes a pointer to a member, so that one function serves each yes-or-no flag of the record. A
// flag without a value counts as false.
Predicate<BookUserData> Has(std::optional<bool> BookUserData::*flag) {
    return [flag](const BookUserData& data) { return (data.*flag).value_or(false); };
}

// Works for a user who isn't the active one, as the favourites need it. It first gathers the ids
// of the flagged records, then filters the book table by them, so a flag for a book that the table
// lacks has no effect.
Books SelectBooksOf(const Record<Model::User>& user, const Predicate<BookUserData>& isWanted) {
    if (!user) return {};
    std::unordered_set<std::string> ids;
    const auto isOwn = [&](const BookUserData& data) { return data.userId == user->id && isWanted(data); };
    for (const auto& data : LocalData::bookUserDataTable().SelectItems(isOwn)) ids.insert(data->GetBookId());
    // Without ids no book can match, and the pass over the book table is spared.
    if (ids.empty()) return {};
    const auto isListed = [&](const Model::Book& book) { return book.id && ids.contains(*book.id); };
    return OrderResult(LocalData::bookTable().SelectItems(isListed), OrderedView::ScreenType::Library);
}

std::shared_ptr<ScreenModel::ShelfBook> MakeAssignedTile(
    const Record<Model::Book>& book, const NotificationPopupCenter::Notifications& messages) {
    auto tile = ConvertBookToShelfBook(book);
    // The book has to be converted before this, because the tile's own id and sign are what the
    // deadline is looked up by. The caller fetches the messages once for all tiles.
    const AssignmentData assignment = GetAssignmentData(tile->id, tile->hasAssignedSign, messages);
    tile->assignedDaysRemaining = assignment.assignedDaysRemaining;
    tile->assignedDaysDeadline = assignment.assignedDaysDeadline;
    tile->deadlineDistant = assignment.deadlineDistant;
    tile->deadlineNear = assignment.deadlineNear;
    tile->deadlineLate = assignment.deadlineLate;
    return tile;
}

}  // namespace

ShelfPointer MakeShelf(const Books& books, std::string title) {
    auto shelf = std::make_shared<ScreenModel::Shelf>();
    shelf->title = std::move(title);
    AddShelfBooks(shelf->items, books);
    return shelf;
}

// Records whose book isn't found as visible are skipped. The tiles keep the order of the records,
// as nothing sorts them here.
ShelfPointer GetRecommendedBooksShelf() {
    Books books;
    for (const auto& data :
         LocalData::bookUserDataTable().SelectActiveUserItems(Has(&BookUserData::parentRecommended))) {
        if (auto book = LocalData::FindVisibleBook(data->GetBookId())) books.push_back(std::move(book));
    }
    return MakeTitled("recommended_by_parent_books", books);
}

// A book's score is the number of its terms that are among the topics. With a limit of 10, four
// books of score 2 and nine of score 1, the shelf gets all four and then the first six of the
// nine. Without topics each book scores 0, which leaves the random order to decide.
ShelfPointer GetRecommendedCountedBooksShelf(int limit) {
    const Terms::Ids topics = Topics::GetInterests();

    std::vector<Books> byScore;  // each in random order
    for (auto& book : RandomBooks(0)) {
        const auto score = static_cast<std::size_t>(std::ranges::count_if(
            book->terms, [&](const std::string& term) { return Terms::Holds(topics, term); }));
        // The score is used as an index, so a score of 2 needs three lists. Those for 0 and 1 may
        // stay empty.
        if (byScore.size() <= score) byScore.resize(score + 1);
        byScore[score].push_back(std::move(book));
    }
    Books best;
    for (auto equals = byScore.rbegin(); equals != byScore.rend(); ++equals) {
        for (auto& book : *equals) {
            // A full shelf takes no more, though the loops run on. A limit of 0 or less gives no
            // books at all.
            if (std::ssize(best) < limit) best.push_back(std::move(book));
        }
    }
    return MakeTitled("recommended_books", best);
}

ShelfPointer GetAssignedBooksShelf() {
    // The cache has to be brought up to date before its items are read further down.
    BookPlaylistsCache::Update();
    const auto messages = NotificationPopupCenter::GetAllNotifications();
    UIModel::Items tiles;
    for (const auto& data :
         LocalData::bookUserDataTable().SelectActiveUserItems(Has(&BookUserData::assignedByTeachers))) {
        if (const auto book = LocalData::FindAssignedBook(data->GetBookId()))
            tiles.push_back(MakeAssignedTile(book, messages));
    }
    for (const auto& playlist : BookPlaylistsCache::GetItems()) {
        if (playlist->assigned) tiles.push_back(ConvertBookPlaylistsCahceItemToShelfBook(playlist));
    }
    // The shelf is made without books and only for its title; the finished tiles are put in
    // afterwards.
    auto shelf = MakeTitled("assigned_by_teacher_books", {});
    shelf->items = OrderResult(std::move(tiles), OrderedView::ScreenType::Library);
    return shelf;
}

ShelfPointer GetAvailableOfflineBooksShelf() {
    const auto isDownloaded = [](const Model::Book& book) {
        return LrrHandler::HasDownloaded(book.GetId(), book.lrrVersion.value_or(""));
    };
    return MakeTitled("availabe_offline", OrderResult(LocalData::bookTable().SelectItems(isDownloaded),
                                                      OrderedView::ScreenType::Library));
}

ShelfPointer GetFavouriteBooksShelf() {
    Record<Model::User> target = Users::GetActive();
    // A grown-up is replaced by the user whom the dashboard points to. Without an active user the
    // target stays empty, and SelectBooksOf returns no books.
    if (target && !Users::AsChild(target))
        target =
            GetDashboardTargetUserByParam(DashboardChild::current ? DashboardChild::current->GetId() : "");
    return MakeTitled("favourite_books", SelectBooksOf(target, Has(&BookUserData::favourite)));
}

ShelfPointer GetReadLaterBooksShelf() {
    return MakeTitled("read_later_books",
                      SelectBooksOf(Users::GetActiveChild(), Has(&BookUserData::readLater)));
}

// By the signs, which know of readings that the server doesn't count yet.
ShelfPointer GetContinueBooksShelf() {
    // The user is looked up once and kept in the predicate, not asked for again at each book.
    const auto isBegun = [user = Users::GetActive()](const Model::Book& book) {
        return HasSigns(book, user).inProgress;
    };
    return MakeTitled("continue_reading_books", OrderResult(LocalData::bookTable().SelectItems(isBegun),
                                                            OrderedView::ScreenType::Library));
}

// The title comes from the topic's own term. An id that no topic has gives a shelf with neither
// title nor tiles.
ShelfPointer GetInterestedTopicShelf(const std::string& topicId) {
    const auto isOfTopic = [&](const Model::Book& book) { return Terms::Holds(book.terms, topicId); };
    for (const auto& topic : LocalData::termProvider().GetTopicTerms()) {
        if (topic->id == topicId)
            return MakeShelf(LocalData::bookTable().SelectItems(isOfTopic), topic->title.value_or(""));
    }
    return MakeShelf({});
}

// A null shelf is accepted and ignored, like an empty one.
void AddShelf(ScreenModel::ScreenShelves& screen, ShelfPointer shelf) {
    if (shelf && !shelf->items.empty()) screen.items.push_back(std::move(shelf));
}

// Changes the given shelf and hands the same one back, so that calls can be nested. The shelf must
// not be null.
ShelfPointer ApplyNoBookText(ShelfPointer shelf, std::string noBookText) {
    if (shelf->items.empty()) {
        shelf->hasNoBookText = true;
        shelf->noBookText = std::move(noBookText);
    }
    return shelf;
}

}  // namespace Query
