#include <gtest/gtest.h>

#include "local_db/statistics/BookReadingProgress.h"
#include "local_db/statistics/ReadingDays.h"

namespace {

using ReadingDays::Readings;

const DateTime now = DateTime::FromDate(2026, 12, 24, 18, 0, 0, DateTime::Zone::Local);  // a Thursday

struct Reading {
    int daysAgo;
    float duration;
    const char* userId = "12";
    int hoursEarlier = 1;
};

Readings Make(const std::vector<Reading>& readings) {
    Readings made;
    for (const Reading& reading : readings) {
        auto data = std::make_shared<Model::BookReadingData>();
        data->userId = reading.userId;
        data->startedAt = now.AddDays(-reading.daysAgo).AddSeconds(-3600 * reading.hoursEarlier);
        data->duration = reading.duration;
        made.push_back(data);
    }
    return made;
}

TEST(StatisticsTest, ABookIsReadWithAllPagesAndInGoodTime) {
    struct Case {
        int pages;
        float time;
        float narrationTime;
        float progress;
    };
    const Case cases[] = {
        {10, 60, 100, 1}, {10, 30, 100, 0.5f}, {5, 100, 100, 0.5f}, {0, 100, 100, 0}, {10, 0, 0, 1}};
    for (const Case& c : cases) {
        Model::Book book;
        book.numberOfPages = 10;
        book.narrationTime = c.narrationTime;
        const std::vector<int> pages(static_cast<std::size_t>(c.pages));
        EXPECT_FLOAT_EQ(BookReadingProgress::Get(book, {pages, c.time}), c.progress)
            << c.pages << " pages, " << c.time << " s";
    }
}

TEST(StatisticsTest, LeavesOutOnlyWhatTheServerTookBeforeItCounted) {
    Model::UserStatistic known;
    known.date = now.AddDays(-1);
    const Readings queued = Make({{3, 100, "11"}, {3, 100}, {2, 100, "11"}, {2, 100}});
    const Readings taken = Make({{4, 100}, {0, 100}});
    EXPECT_EQ(ReadingDays::SelectUncounted(known, {queued[1], queued[3], taken[0], taken[1]}, queued),
              (Readings{queued[1], queued[3], taken[1]}));
}

TEST(StatisticsTest, CountsOnFromTheServersDay) {
    struct Case {
        const char* what;
        int daysAgo;      // of the server's numbers
        float todayTime;  // that they know of
        std::vector<Reading> readings;
        float today, week;
        int streak, longest;
        bool isQueued = false;  // else the server has taken the readings
    };
    const Case cases[] = {
        {"nothing new", 0, 900, {}, 900, 2000, 4, 4},
        {"the goal was reached yesterday", 1, 1200, {}, 0, 2000, 4, 4},
        {"the goal was missed yesterday", 1, 900, {}, 0, 2000, 0, 4},
        {"counted already", 0, 900, {{1, 500}}, 900, 2000, 4, 4},
        {"begun before a refresh, and still here", 0, 900, {{0, 100, "12", 3}}, 1000, 2100, 4, 4, true},
        {"later today", 0, 900, {{0, 300}}, 1200, 2300, 5, 5},
        {"further on a day that counts", 0, 1200, {{0, 1300}}, 2500, 3300, 4, 4},
        {"every day without a connection", 2, 900, {{2, 300}, {1, 1300}, {0, 1300}}, 1300, 4900, 7, 7},
        {"a day of two sittings", 1, 1200, {{0, 600}, {0, 700}}, 1300, 3300, 5, 5},
        {"twelve days ago, and never since", 13, 1200, {{12, 1300}}, 0, 0, 0, 5},
        {"after a day without", 2, 1200, {{0, 1500}}, 1500, 3500, 1, 4},
        {"a reading that comes late", 0, 0, {{6, 1300}, {5, 1300}}, 0, 2000, 6, 6, true},
        {"in a new week", 5, 1200, {{4, 1300}, {0, 100}}, 100, 100, 0, 5},
    };
    for (const Case& c : cases) {
        Model::UserStatistic known;
        known.date = now.AddDays(-c.daysAgo).AddSeconds(-7200);
        known.todayReadTime = c.todayTime;
        known.thisWeekReadTime = 2000;
        known.currentStreak = known.longesStreak = 4;
        const Readings unsent = Make(c.readings);
        const auto merged = ReadingDays::Merge(
            known, ReadingDays::SelectUncounted(known, unsent, c.isQueued ? unsent : Readings()), 1200, now);
        EXPECT_EQ(merged.todayReadTime, c.today) << c.what;
        EXPECT_EQ(merged.thisWeekReadTime, c.week) << c.what;
        EXPECT_EQ(merged.currentStreak, c.streak) << c.what;
        EXPECT_EQ(merged.longesStreak, c.longest) << c.what;
    }
    const auto first = ReadingDays::Merge({}, Make({{1, 700}, {0, 700}}), 600, now);
    EXPECT_EQ(first.currentStreak, 2) << "a child of whom the server knows nothing";
}

}  // namespace
