/*
 * Works out what a reading has achieved and which screen follows the book. Count compares the
 * book's progress without and with the new reading, and claims the playlists that are now
 * complete. Its result, joined with those of earlier parts by Achievement::Add, goes to
 * ChooseScreen, which picks details, recommendations or rewards and fills in their parameters.
 */
#include "reader/launch/BookEnding.h"

#include "api/endpoints/uploads/ClaimPlaylistBadgeEndpoint.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "collections/aggregates/BookPlaylistsCache.h"
#include "data_model/providers/IBookUserDataTable.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "local_db/LocalData.h"
#include "local_db/ModelConverters.h"
#include "screens/framework/QueryParamList.h"
#include "session/Restrictions.h"
#include "session/Users.h"

namespace {

bool IsComplete(const std::string& bookId, const Model::BookUserData* record) {
    // A progress of 1 is the whole book. Without a record there is nothing read, so the book is
    // not complete.
    return record && LocalData::statisticsProvider().GetBookReadingProgres(bookId, record) >= 1;
}

bool Contains(const std::vector<std::string>& ids, const std::string& id) {
    return std::ranges::find(ids, id) != ids.end();
}

Model::ClaimPlaylistData ClaimPlaylists(const Model::Child& child, const std::string& completedBookId) {
    const auto isRead = [&](const std::string& bookId) {
        // The book just completed counts as read without asking the cache, which can't be relied
        // on to know of a reading that isn't queued yet.
        return bookId == completedBookId || BookPlaylistsCache::IsRead(bookId, child);
    };
    Model::ClaimPlaylistData claim;
    BookPlaylistsCache::Update();
    for (const auto& playlist : BookPlaylistsCache::GetItems()) {
        if (!Contains(playlist->books, completedBookId)) continue;
        // Reading a book again must not claim the same badge twice.
        if (child.statistics && Contains(child.statistics->claimedPlaylistIds, playlist->id)) continue;
        // With books A, B and C, completing C claims the playlist if A and B are read; if B is
        // not, it is left out.
        if (std::ranges::all_of(playlist->books, isRead))
            claim.playlists.push_back({playlist->id, playlist->books});
    }
    if (!claim.playlists.empty()) {
        LogInfo("CLAIMED PLAYLISTS!\n" + Json::Write(claim));
        ClaimPlaylistBadgeEndpoint::ClaimPlaylists(
            child.GetId(), claim, [] {}, [](const auto&, auto) {});
    }
    BookPlaylistsCache::checkForNewClaims = true;  // makes up for a claim that fails
    return claim;
}

}  // namespace

void ChosenBook::AddTo(QueryParamList& params, std::string_view query) const {
    params.AddParam(query, "bookId", bookId);
    params.AddParam(query, "bookSeriesId", bookSeriesId);
    params.AddParam(query, "bookPlaylistsId", bookPlaylistsId);
}

void ChosenBook::AddToRecommendations(QueryParamList& params) const {
    AddTo(params, "BookRecommend");
    params.AddParam("BookRecommendSeries", "bookId", bookId);
    params.AddParam("BookRecommendSeries", "bookSeriesId", bookSeriesId);
    params.AddParam("BookRecommendPlaylists", "bookId", bookId);
    params.AddParam("BookRecommendPlaylists", "bookPlaylistsId", bookPlaylistsId);
}

// Keeps a win from an earlier part. If the first part went from incomplete to complete and the
// next finds the book complete before and after, the sum still says "not before, but now", which
// ChooseScreen takes for a win.
void BookEnding::Achievement::Add(const Achievement& next) {
    // What an earlier part has completed was not complete before.
    completeBefore = next.completeBefore && !(completeNow && !completeBefore);
    completeNow = next.completeNow;
    playlistClaimed = playlistClaimed || next.playlistClaimed;
}

BookEnding::Achievement BookEnding::Count(const ChosenBook& book, const BookReadingData& reading) {
    const auto child = Users::GetActiveChild();
    if (!child) return {};
    const auto before = LocalData::statisticsProvider().MergeBookUserData(
        book.bookId, child->GetId(), LocalData::bookUserDataTable().GetAciveUserDataByBookId(book.bookId));
    const auto now = LocalData::statisticsProvider().AddReadingData(
        before.get(), *ModelConverters::ConvertBookReadingData(reading));

    Achievement achievement{IsComplete(book.bookId, before.get()), IsComplete(book.bookId, &now)};
    if (!achievement.completeNow) return achievement;
    const auto claim = ClaimPlaylists(*child, book.bookId);
    // Claims for other playlists are sent as well, but only the one that the book was opened from
    // affects the next screen.
    achievement.playlistClaimed = std::ranges::any_of(
        claim.playlists, [&](const auto& playlist) { return playlist.id == book.bookPlaylistsId; });
    return achievement;
}

BookEnding::NextScreen BookEnding::ChooseScreen(const ChosenBook& book, const Achievement& achievement,
                                                bool isFinished) {
    const auto params = std::make_shared<QueryParamList>();
    book.AddTo(*params, "BookDetails");
    if (!isFinished || !Restrictions::IsSimilarBooksAvailable()) return {"BookDetails", params};

    const auto [completeBefore, completeNow, playlistClaimed] = achievement;
    // Reading a complete book again wins nothing by itself, unless it claims the playlist: before,
    // now and claimed all true still lead to the rewards.
    const bool hasWon = (completeNow && !completeBefore) || playlistClaimed;
    if (!hasWon || !Restrictions::IsUserDataAvailable()) {
        book.AddToRecommendations(*params);
        return {"BookRecommend", params};
    }
    book.AddTo(*params, "BookRewards");
    params->AddParam("BookRewards", "rewardsShownPlaylist", playlistClaimed);
    params->AddParam("BookRewards", "alreadyClaimed", completeBefore);
    params->AddParam("BookRewards", "rewardsShown", completeNow);
    return {"BookRewards", params};
}
