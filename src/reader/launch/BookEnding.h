#pragma once

#include <memory>
#include <string>

class QueryParamList;
struct BookReadingData;

// A book, and the series and playlist that it was opened from ("" for none).
struct ChosenBook {
    std::string bookId;
    std::string bookSeriesId;
    std::string bookPlaylistsId;

    void AddTo(QueryParamList& params, std::string_view query) const;
    void AddToRecommendations(QueryParamList& params) const;
};

// What a reading leads to.
namespace BookEnding {

// All false unless a child was reading.
struct Achievement {
    bool completeBefore = false;
    bool completeNow = false;
    bool playlistClaimed = false;  // the one that the book was opened from

    void Add(const Achievement& next);  // of the same book, which stayed open
};

struct NextScreen {
    std::string name;
    std::shared_ptr<QueryParamList> params;
};

// Before the reading is queued. Claims the badges of the playlists that it completes.
Achievement Count(const ChosenBook& book, const BookReadingData& reading);

NextScreen ChooseScreen(const ChosenBook& book, const Achievement& achievement, bool isFinished);

}  // namespace BookEnding
