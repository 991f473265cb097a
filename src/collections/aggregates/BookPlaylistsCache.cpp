/*
 * Rebuilds the list of playlists from the local tables and asks the server for the badges that the
 * active child has earned. `Update` takes the allowed rows, builds an item from each, drops those
 * without a book to show, and then looks for claims in the new list. The list, the sent claims and
 * the revision last checked outlive a call. `sentClaims` holds no child's id, which works because
 * a change of child empties it.
 */
#include "collections/aggregates/BookPlaylistsCache.h"

#include <algorithm>
#include <set>
#include <unordered_set>

#include "api/endpoints/uploads/ClaimPlaylistBadgeEndpoint.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "data_model/catalogue/BookPlaylists.h"
#include "data_model/catalogue/Whitelist.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "local_db/LocalData.h"
#include "session/Deadline.h"
#include "session/Users.h"

namespace {

CollectionList<BookPlaylistsCacheItem> playlists;

Records<Model::BookPlaylists> GetAllowedRows() {
    auto rows = LocalData::bookPlaylistsTable().GetAll();
    const auto whitelist = LocalData::whitelistPlaylistsTable().GetById("whitelistPlaylists");
    // A missing or empty whitelist allows every playlist.
    if (!whitelist || whitelist->bookIds.empty()) return rows;
    const std::unordered_set<std::string> allowed(whitelist->bookIds.begin(), whitelist->bookIds.end());
    std::erase_if(rows, [&](const auto& row) { return !allowed.contains(row->GetId()); });
    return rows;
}

void TakeAssignments(BookPlaylistsCacheItem& item, const Model::Child& child) {
    if (!child.assignedPlaylists) return;
    std::vector<Deadline> deadlines;
    for (const auto& assignment : *child.assignedPlaylists) {
        if (!assignment || assignment->playlistId != item.id) continue;
        item.assigned = true;
        // An assignment without a date marks the playlist as assigned but takes no part in the
        // search for the nearest date.
        if (assignment->expDate) deadlines.emplace_back(*assignment->expDate);
    }
    if (!deadlines.empty()) item.assignedExpDate = Deadline::FindNearest(deadlines).date;
}

// Since the last full check, without those that failed. The server's statistics tell of them only later.
std::set<std::string> sentClaims;
int checkedRevision = 0;  // of the local data

bool IsClaimed(const BookPlaylistsCacheItem& item, const Model::Child& child) {
    if (sentClaims.contains(item.id)) return true;
    return child.statistics && std::ranges::count(child.statistics->claimedPlaylistIds, item.id) > 0;
}

bool IsFinished(const BookPlaylistsCacheItem& item, const Model::Child& child) {
    // This would be true for an empty list too, but `Update` keeps out playlists without books.
    // Books that the builder left out as unknown or hidden don't count.
    return std::ranges::all_of(
        item.books, [&](const std::string& bookId) { return BookPlaylistsCache::IsRead(bookId, child); });
}

}  // namespace

void BookPlaylistsCache::Update() {
    // The list is emptied first, so the early return below leaves no old items behind; `earlier`
    // still supplies the tile shapes.
    const auto earlier = std::exchange(playlists, {});
    const auto rows = GetAllowedRows();
    if (rows.empty()) return;

    const auto child = Users::GetActiveChild();
    const CollectionBuilder builder(rows);
    for (const auto& row : rows) {
        auto item = builder.Build(*row, earlier.Find(row->GetId()));
        if (item->books.empty()) continue;
        item->featuredTopImageUrls = row->featuredTopImageUrls;
        item->compTestGeneration = row->compTestGeneration;
        item->badgeId = row->badgeId.value_or("");
        if (child) TakeAssignments(*item, *child);
        playlists.Add(std::move(item));
    }
    CheckForNewClaims();
}

const Records<BookPlaylistsCacheItem>& BookPlaylistsCache::GetItems() { return playlists.GetItems(); }

Record<BookPlaylistsCacheItem> BookPlaylistsCache::Find(const std::string& id) { return playlists.Find(id); }

bool BookPlaylistsCache::IsRead(const std::string& bookId, const Model::Child& child) {
    const auto book = LocalData::bookTable().GetById(bookId);
    return LocalData::statisticsProvider().GetBookReadingProgres(book.get(), &child) >= 1;
}

void BookPlaylistsCache::CheckForNewClaims() {
    const auto child = Users::GetActiveChild();
    if (!child) return;
    // The flag is read and cleared in one step, so setting it once causes one full check.
    const bool isDue = std::exchange(checkForNewClaims, false) || LastCheckedForUser != child->GetId();
    const int revision = LocalData::GetRevision();
    // The new revision must be stored even when a full check is due, so the exchange stands before
    // `isDue` in the condition. The other way round, the next call would check again for the same
    // data.
    if (std::exchange(checkedRevision, revision) == revision && !isDue) return;
    if (isDue) sentClaims.clear();
    LastCheckedForUser = child->GetId();
    LogInfo("Playlist cache: check for new claims");

    Model::ClaimPlaylistData claim;
    for (const auto& item : GetItems()) {
        if (!IsClaimed(*item, *child) && IsFinished(*item, *child))
            claim.playlists.push_back({item->id, item->books});
    }
    if (claim.playlists.empty()) return;
    LogInfo("Playlist cache: CLAIMED PLAYLISTS!\n" + Json::Write(claim));
    // Entered before the request, so a check that runs before the answer doesn't send the same
    // claims again.
    for (const auto& playlist : claim.playlists) sentClaims.insert(*playlist.id);
    // A failure empties the whole set, so these claims are open again for the next check that gets
    // past the revision test.
    ClaimPlaylistBadgeEndpoint::ClaimPlaylists(
        child->GetId(), claim, [] {}, [](auto&&...) { sentClaims.clear(); });
}
