#pragma once

#include <set>
#include <vector>

#include "base/DateTime.h"
#include "book_runtime/player/BookReadingData.h"

// Keeps which pages of a book were visited, and for how long it was read.
class BookProgress {
public:
    void LoadBook(int aPageNumber, float times);
    void LoadedPage(int index, float addTime);
    BookReadingData GetReadingData(float addedTime) const;
    // Begins a new reading at the same page. So many seconds of that page belong to the one before.
    void BeginAnew(float countedTime);
    bool IsOfEarlierDay() const;
    void DebugResult() const;

    bool IsFinished() const { return mPagesUnread.empty() && IsTimeSpentEnough(); }
    bool IsTimeSpentEnough() const;
    float GetTimeSpent() const;  // as a share of the full time

private:
    std::set<int> mPagesUnread;
    std::vector<int> mPagesRead;  // in the order of their first visit
    int mLoadedPageCount = 0;
    int mLastPageVisited = 0;
    float mFullTime = 1;
    float mCurrentTime = 0;
    DateTime mStarted;
};
