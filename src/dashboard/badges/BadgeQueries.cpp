/*
 * Builds the dashboard's lists of badges and the model of a single badge with its books. The
 * registered queries take their user from `DashboardChild`. `CreateBadgeFromModel` makes the tile
 * and decides whether it is claimed and whether its book is hidden; the queries differ in the
 * badges they go through and in which hidden ones they leave out. The galleries get their order
 * from `MakeGallery`, the recent badges from the ranking of the books.
 */
#include <unordered_set>

#include "base/Logging.h"
#include "collections/tiles/Tiles.h"
#include "dashboard/statistics/DashboardStatLoader.h"
#include "data_model/catalogue/Book.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/layout/Mobile.h"
#include "screens/models/dashboard/Badge.h"
#include "session/DashboardChild.h"
#include "session/EarnedBadges.h"
#include "session/Users.h"

using ScreenModel::Badge;
using ScreenModel::Badges;

namespace {

using Tiles = std::vector<std::shared_ptr<Badge>>;

// Has to be larger than the number of tiles in a gallery, or a late claimed tile would sort behind
// an early unclaimed one.
constexpr int unclaimedOrder = 10000;
constexpr std::size_t shortGallerySize = 5;

std::size_t GetRecentCount() { return Mobile::IsMobile() ? 12 : 8; }

// Null for a book without a badge and for one whose badge isn't in the table; callers test for it.
Record<Model::Badge> FindBadgeOf(const Model::Book& book) {
    return book.badges ? LocalData::badgeTable().GetById(book.badges->GetId()) : nullptr;
}

// The books that the child has finished come first, and of those the latest.
Records<Model::Book> RankBooksWithBadges(const Model::Child& child) {
    auto books =
        LocalData::bookTable().SelectItems([](const Model::Book& book) { return book.badges != nullptr; });
    // The result is the range of the unfinished books, so its begin is the end of the finished
    // ones. Being stable, the partition keeps the table's order in both parts.
    const auto unfinished = std::ranges::stable_partition(books, [&](const auto& book) {
        return LocalData::statisticsProvider().GetBookReadingProgres(book.get(), &child) >= 1;
    });
    if (const auto stat = DashboardStatLoader::FindUserStat(child.GetId())) {
        // The sort key is the position in `latestBookIds`: with b7, b2 listed there, finished b1,
        // b2, b7 become b7, b2, b1. Books that aren't listed get the end position and follow in
        // their former order. Without statistics the table's order stays.
        std::ranges::stable_sort(books.begin(), unfinished.begin(), {}, [&](const auto& book) {
            return std::ranges::find(stat->latestBookIds, book->GetId());
        });
    }
    return books;
}

// Claimed ones first.
std::shared_ptr<Badges> MakeGallery(Tiles tiles) {
    int place = 0;
    // Claimed tiles at places 0 and 3 keep 0 and 3, while an unclaimed one at place 1 gets 10001.
    // As no two tiles share a number, the plain sort below keeps the former order within both
    // groups.
    for (const auto& tile : tiles) tile->order = place++ + (tile->claimed ? 0 : unclaimedOrder);
    std::ranges::sort(tiles, {}, &Badge::order);
    auto model = std::make_shared<Badges>();
    model->items.assign(tiles.begin(), tiles.end());
    return model;
}

}  // namespace

namespace Query {

std::shared_ptr<Badge> CreateBadgeFromModel(const Model::Badge& badge, const Record<Model::User>& user,
                                            bool getBooks) {
    auto tile = std::make_shared<Badge>();
    tile->title = badge.title.value_or("");
    tile->id = badge.GetId();
    tile->icon = DynamicImage(badge.iconUrls);
    const auto child = Users::AsChild(user);
    // For a user who isn't a child no badge is claimed.
    tile->claimed = child && HasEarned(*child, badge);
    if (getBooks) {
        for (const std::string& id : badge.bookIds) {
            // With `getBooks` the tile lists the books that can be seen, and counts as hidden only
            // if none is left.
            if (const auto book = LocalData::FindVisibleBook(id))
                tile->items.push_back(ConvertBookToShelfBook(book));
        }
        tile->bookIsHided = tile->items.empty();
    } else {
        if (!badge.bookIds.empty()) tile->bookId = badge.bookIds.front();
        // Without the list just the first book is looked up, and a badge without books counts as
        // hidden.
        tile->bookIsHided = badge.bookIds.empty() || !LocalData::bookTable().GetById(tile->bookId);
    }
    return tile;
}

std::shared_ptr<Badges> GetUserDashboardRecentBadges(const Record<Model::User>& targetUser) {
    auto model = std::make_shared<Badges>();
    const auto child = Users::AsChild(targetUser);
    // The caller gets an empty model here, not null.
    if (!child) return model;
    std::unordered_set<std::string> seen;
    for (const auto& book : RankBooksWithBadges(*child)) {
        const auto badge = FindBadgeOf(*book);
        // Several books can share a badge; the one ranked highest fixes its place, and later ones
        // are skipped.
        if (!badge || !seen.insert(badge->GetId()).second) continue;
        const auto tile = CreateBadgeFromModel(*badge, child, false);
        if (!tile->bookIsHided) model->items.push_back(tile);
        // Equality is enough as the test, since a round adds at most one tile.
        if (model->items.size() == GetRecentCount()) break;
    }
    return model;
}

std::shared_ptr<Badges> DashboardActiveBadges() {
    return GetUserDashboardRecentBadges(DashboardChild::GetTarget());
}

std::shared_ptr<Badges> DashboardBadges() {
    const auto target = DashboardChild::GetTarget();
    Tiles tiles;
    for (const auto& book : LocalData::bookTable().GetAll()) {
        const auto badge = FindBadgeOf(*book);
        const auto tile = badge ? CreateBadgeFromModel(*badge, target, false) : nullptr;
        // A claimed badge stays even when its book is hidden; an unclaimed one needs a book that
        // can be found.
        if (tile && (tile->claimed || !tile->bookIsHided)) tiles.push_back(tile);
    }
    // A badge outlasts its book, which may be withdrawn, or hidden from the child that has won it.
    const auto child = Users::AsChild(target);
    for (const auto& badge : LocalData::badgeTable().GetAll()) {
        const bool isWon = child && !badge->bookIds.empty() && HasEarned(*child, *badge);
        // Adds the won badges that the pass through the books didn't reach, and leaves out those
        // already listed.
        if (isWon && std::ranges::count(tiles, badge->GetId(), &Badge::id) == 0)
            tiles.push_back(CreateBadgeFromModel(*badge, child, false));
    }
    return MakeGallery(std::move(tiles));
}

std::shared_ptr<Badges> DashboardBadgesLimited() {
    const auto target = DashboardChild::GetTarget();
    Tiles tiles;
    for (const auto& badge : LocalData::badgeTable().GetAll()) {
        const auto tile = CreateBadgeFromModel(*badge, target, false);
        // Unlike in `DashboardBadges`, a hidden book removes a claimed badge too.
        if (!tile->bookIsHided) tiles.push_back(tile);
    }
    auto model = MakeGallery(std::move(tiles));
    // Cut after the ordering, so claimed badges get the five places first. The minimum keeps
    // `resize` from filling a shorter list with null tiles.
    model->items.resize(std::min(model->items.size(), shortGallerySize));
    return model;
}

std::shared_ptr<Badge> BadgeWithBook(const QueryParams& params) {
    const std::string id = params.GetText("badgeId");
    LogInfo("BadgeWithBook query run: " + id);
    const auto badge = id.empty() ? nullptr : LocalData::badgeTable().GetById(id);
    // A missing or unknown id gives an empty badge, so the result is never null.
    return badge ? CreateBadgeFromModel(*badge, DashboardChild::GetTarget(), true)
                 : std::make_shared<Badge>();
}

}  // namespace Query

REGISTER_QUERY(DashboardActiveBadges, Badge);
REGISTER_QUERY(DashboardBadges, Badge);
REGISTER_QUERY(DashboardBadgesLimited, Badge);
// The items of this model are the tiles of the badge's books, whereas those of the queries above
// are badges.
REGISTER_QUERY(BadgeWithBook, ScreenModel::ShelfBook);
