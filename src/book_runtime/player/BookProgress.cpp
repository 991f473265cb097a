/*
 * Tracks one reading of a book as two page collections, those still unread and those visited in
 * order, plus a running time. LoadBook resets all of it, LoadedPage takes a page out of the first
 * collection, puts it in the second and adds time, and GetReadingData copies the state into a
 * record. BeginAnew starts another record but leaves the unread pages as they are, so progress
 * towards finishing the book carries over.
 */
#include "book_runtime/player/BookProgress.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Fields.h"
#include "base/Numbers.h"
#include "content_log/Log.h"

namespace {

// How much of a book's time must have been spent for it to count as read.
constexpr float enoughTime = 0.7f;

// The fraction always has seven digits.
std::string WriteStart(const DateTime& date) {
    constexpr std::size_t fractionStart = std::string_view("2024-05-01T10:20:30").size();
    const std::string text = date.ToIso();
    // The added second keeps the leading zeros: with 10,000,000 ticks a second, a fraction of
    // 12300 gives 10012300, and without its first digit 0012300.
    const std::string fraction =
        std::to_string(DateTime::ticksPerSecond + date.GetParts().fraction).substr(1);
    // The search starts behind the seconds because the date has hyphens of its own. Without a
    // zone, the position is cut to the text's length and nothing is appended.
    const std::size_t zone = std::min(text.find_first_of("Z+-", fractionStart), text.size());
    return text.substr(0, fractionStart) + "." + fraction + text.substr(zone);
}

}  // namespace

void BookReadingData::Describe(Fields& fields) {
    fields("bookId", bookId)("startedAt", startedAt)("duration", duration)("pagesVisited", pagesVisited)(
        "lastPageVisited", lastPageVisited)("userId", userId);
}

void BookProgress::LoadBook(int aPageNumber, float times) {
    mLoadedPageCount = aPageNumber;
    mFullTime = times;
    mCurrentTime = 0;
    mLastPageVisited = 0;
    mPagesUnread.clear();
    mPagesRead.clear();
    for (int i = 0; i < aPageNumber; ++i) mPagesUnread.insert(i);
    mStarted = Clock::GetNow();
}

void BookProgress::LoadedPage(int index, float addTime) {
    mPagesUnread.erase(index);
    // A page visited again keeps its first place in the list, but its time still counts.
    if (std::find(mPagesRead.begin(), mPagesRead.end(), index) == mPagesRead.end())
        mPagesRead.push_back(index);
    mLastPageVisited = index;
    mCurrentTime += addTime;
}

// Leaves bookId and userId empty. The added time goes into the record only, so asking twice
// doesn't count it twice.
BookReadingData BookProgress::GetReadingData(float addedTime) const {
    BookReadingData data;
    data.startedAt = WriteStart(mStarted);
    data.duration = mCurrentTime + addedTime;
    data.pagesVisited = mPagesRead;
    data.lastPageVisited = mLastPageVisited;
    return data;
}

void BookProgress::BeginAnew(float countedTime) {
    mPagesRead = {mLastPageVisited};
    // Starts below zero because the page's whole time is added later: with 4 seconds counted
    // already, a LoadedPage of 10 leaves 6.
    mCurrentTime = -countedTime;
    mStarted = Clock::GetNow();
}

bool BookProgress::IsOfEarlierDay() const { return mStarted.GetDate() < Clock::GetNow().GetDate(); }

void BookProgress::DebugResult() const {
    if (!Log::Instance) return;
    Log::Instance->AddEntry("Reading Progress -- UnRead pages left: " + std::to_string(mPagesUnread.size()) +
                                "  || TimeSpent / BookLength : " + Numbers::ToText(mCurrentTime) + " / " +
                                Numbers::ToText(mFullTime) +
                                " || Is it finished? : " + (IsFinished() ? "True" : "False"),
                            "");
}

bool BookProgress::IsTimeSpentEnough() const {
    // A book without a full time passes at once, which also avoids dividing by zero. Of 100
    // seconds, 71 are enough and 69 are not.
    return mFullTime == 0 || mCurrentTime / mFullTime > enoughTime;
}
float BookProgress::GetTimeSpent() const { return mFullTime == 0 ? 1 : mCurrentTime / mFullTime; }
