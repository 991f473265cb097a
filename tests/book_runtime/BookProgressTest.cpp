/*
 * Feeds page visits to a BookProgress and checks when the book counts as finished and what its
 * reading record holds. LoadBook has to come first, as it sets the number of pages, the length and
 * the starting time.
 */
#include "book_runtime/player/BookProgress.h"

#include <gtest/gtest.h>

#include "base/Clock.h"

TEST(BookProgress, ABookIsReadWhenAllOfItWasSeenForLongEnough) {
    struct Case {
        float length;
        std::vector<int> pages;
        float time;
        bool isFinished;
    };
    // Of a length of 100, 70 is not enough and 71 is. In the third case page 2 is never seen, so
    // no time suffices.
    const Case cases[] = {{100, {0, 1, 2}, 71, true},
                          {100, {0, 1, 2}, 70, false},
                          {100, {0, 1, 0}, 100, false},
                          {0, {2, 1, 0}, 0, true}};
    for (const Case& each : cases) {
        BookProgress progress;
        EXPECT_FALSE(progress.IsFinished());
        progress.LoadBook(3, each.length);
        for (const int page : each.pages) progress.LoadedPage(page, 0);
        progress.LoadedPage(each.pages.back(), each.time);
        EXPECT_EQ(progress.IsFinished(), each.isFinished) << each.length << " " << each.time;
    }
}

TEST(BookProgress, ARecordListsPagesAsTheyWereFirstVisited) {
    Clock::SetDate(DateTime::FromDate(2024, 5, 1, 10, 20, 30, DateTime::Zone::Local));
    BookProgress progress;
    progress.LoadBook(5, 10);
    Clock::UseSystemDate();
    for (const int page : {0, 3, 0, 2}) progress.LoadedPage(page, 1.5f);
    const BookReadingData data = progress.GetReadingData(1);
    EXPECT_EQ(data.pagesVisited, (std::vector{0, 3, 2}));
    EXPECT_EQ(data.lastPageVisited, 2);
    // Four visits of 1.5 make 6, and the 1 passed to GetReadingData makes 7.
    EXPECT_FLOAT_EQ(data.duration, 7);
    EXPECT_TRUE(data.startedAt.starts_with("2024-05-01T10:20:30.0000000")) << data.startedAt;
}
