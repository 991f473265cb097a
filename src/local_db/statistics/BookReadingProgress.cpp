/*
 * Rates how far a book was read from the pages visited and the time spent, and adds a new reading
 * to such a record. Get takes the smaller of the two shares, so both have to be full before a book
 * counts as read.
 */
#include "local_db/statistics/BookReadingProgress.h"

#include "local_db/children/Pages.h"

namespace {

constexpr float patience = 0.6f;  // of the narration's time: less is leafing, not reading

}  // namespace

float BookReadingProgress::Get(const Model::Book& book, const ProgressData& data) {
    if (data.pagesVisited.empty()) return 0;
    const auto pages = static_cast<float>(data.pagesVisited.size());
    // With 5 of 10 pages visited and 45 of a needed 60 seconds (0.6 of a narration of 100), the
    // shares are 0.5 and 0.75 and the result is 0.5. A book without a page count or narration time
    // isn't held back by that share.
    const float pageShare = book.numberOfPages == 0 ? 1 : pages / static_cast<float>(book.numberOfPages);
    const float fullTime = patience * book.GetNarrationTime();
    const float timeShare = fullTime == 0 ? 1 : std::min(data.timeSpent / fullTime, 1.0f);
    return std::min(pageShare, timeShare);
}

BookReadingProgress::ProgressData BookReadingProgress::MakeProgressData(const Model::BookUserData& data) {
    return {data.pagesVisited.value_or(std::vector<int>()), data.timeSpent.value_or(0)};
}

Model::BookUserData BookReadingProgress::AddReadingData(const Model::BookUserData* data,
                                                        const Model::BookReadingData& reading) {
    Model::BookUserData sum;
    sum.bookId = data && data->bookId ? data->bookId : reading.bookId;
    sum.userId = data && data->userId ? data->userId : reading.userId;
    sum.pagesVisited =
        UnitePages(reading.pagesVisited, data ? MakeProgressData(*data).pagesVisited : std::vector<int>());
    // The record of a book that was only assigned, or given a heart, has no time yet.
    sum.timeSpent = reading.duration + (data ? data->timeSpent.value_or(0) : 0);
    return sum;
}
