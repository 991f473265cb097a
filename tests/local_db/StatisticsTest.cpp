/*
 * Checks the arithmetic behind the reading figures without any database or service: progress in a
 * book, days and streaks counted on from the server's numbers, and coins by week. The time is
 * passed in as a fixed Thursday evening, so the results don't depend on the day of the run. Make
 * builds readings and Know builds the server's numbers, both placed relative to that moment.
 * ReadingDays::Count joins them, and the days on which it finds the goal reached go on to Tokens.
 */
#include <gtest/gtest.h>

#include "base/Json.h"
#include "local_db/statistics/BookReadingProgress.h"
#include "local_db/statistics/ReadingDays.h"
#include "local_db/statistics/Tokens.h"

namespace {

using Readings = ReadingDays::Readings;

const DateTime now = DateTime::FromDate(2026, 12, 24, 18, 0, 0, DateTime::Zone::Local);  // a Thursday

float GetGoalOn(const DateTime&) { return 1200; }

struct Reading {
    int daysAgo;
    float duration;
    const char* userId = "12";
    // Puts a reading at 17:00, after the server's numbers, which Know dates to 16:00. With 3 it
    // begins before them.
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
    // The smaller share decides. 30 s of a 100 s narration give half and 60 s the whole, so six
    // tenths of the time is enough. Without a narration time only the pages count.
    const Case cases[] = {
        {10, 60, 100, 1}, {10, 30, 100, 0.5f}, {5, 100, 100, 0.5f}, {0, 100, 100, 0}, {10, 0, 0, 1}};
    for (const Case& c : cases) {
        Model::Book book;
        book.numberOfPages = 10;
        book.narrationTime = c.narrationTime;
        // All entries are page 0, as only their number matters here.
        const std::vector<int> pages(static_cast<std::size_t>(c.pages));
        EXPECT_FLOAT_EQ(BookReadingProgress::Get(book, {pages, c.time}), c.progress)
            << c.pages << " pages, " << c.time << " s";
    }
}

Model::UserStatistic Know(int daysAgo, float todayTime, int streak) {
    Model::UserStatistic known;
    known.date = now.AddDays(-daysAgo).AddSeconds(-7200);
    known.todayReadTime = todayTime;
    known.thisWeekReadTime = 2000;
    // The longest streak starts out equal to the current one, so it may grow but never shrink.
    known.currentStreak = known.longesStreak = streak;
    return known;
}

TEST(StatisticsTest, CountsOnFromTheServersDay) {
    struct Case {
        const char* what;
        int daysAgo;      // of the server's numbers
        float todayTime;  // that they know of
        std::vector<Reading> readings;
        float today, week;
        int streak, longest;
    };
    // "every day without a connection": 900 + 300 s reach the goal two days ago, then yesterday
    // and today follow, so 4 becomes 7 and the week 2000 + 300 + 1300 + 1300 = 4900. "a reading
    // that comes late": days six and five join the four known days before today, which makes 6.
    // "in a new week": four days ago was a Sunday, which belongs to the week before, so only
    // today's 100 s count.
    const Case cases[] = {
        {"nothing new", 0, 900, {}, 900, 2000, 4, 4},
        {"the goal was reached yesterday", 1, 1200, {}, 0, 2000, 4, 4},
        {"the goal was missed yesterday", 1, 900, {}, 0, 2000, 0, 4},
        {"begun before a refresh", 0, 900, {{0, 100, "12", 3}}, 1000, 2100, 4, 4},
        {"later today", 0, 900, {{0, 300}}, 1200, 2300, 5, 5},
        {"further on a day that counts", 0, 1200, {{0, 1300}}, 2500, 3300, 4, 4},
        {"every day without a connection", 2, 900, {{2, 300}, {1, 1300}, {0, 1300}}, 1300, 4900, 7, 7},
        {"a day of two sittings", 1, 1200, {{0, 600}, {0, 700}}, 1300, 3300, 5, 5},
        {"twelve days ago, and never since", 13, 1200, {{12, 1300}}, 0, 0, 0, 5},
        {"after a day without", 2, 1200, {{0, 1500}}, 1500, 3500, 1, 4},
        {"a reading that comes late", 0, 0, {{6, 1300}, {5, 1300}}, 0, 2000, 6, 6},
        {"in a new week", 5, 1200, {{4, 1300}, {0, 100}}, 100, 100, 0, 5},
    };
    for (const Case& c : cases) {
        const auto known = Know(c.daysAgo, c.todayTime, 4);
        // The same numbers serve as the earlier and the latest ones here; the next test sets them
        // apart.
        const auto sum = ReadingDays::Count({known, known}, Make(c.readings), GetGoalOn, now).sum;
        EXPECT_EQ(sum.todayReadTime, c.today) << c.what;
        EXPECT_EQ(sum.thisWeekReadTime, c.week) << c.what;
        EXPECT_EQ(sum.currentStreak, c.streak) << c.what;
        EXPECT_EQ(sum.longesStreak, c.longest) << c.what;
    }
    const auto first = ReadingDays::Count({}, Make({{1, 1300}, {0, 1300}}), GetGoalOn, now).sum;
    EXPECT_EQ(first.currentStreak, 2) << "a child of whom the server knows nothing";
}

// While a reading waits, newer numbers may hold it or not, and what was read on another device.
TEST(StatisticsTest, AWaitingReadingTakesNothingAwayAndCountsOnce) {
    struct Case {
        const char* what;
        float latestTime;
        int latestStreak;
        std::vector<Reading> readings;
        float today;
        int streak;
    };
    // In the last case the server lacks yesterday, so its streak began anew with today's 1500 s.
    // The waiting reading closes the gap: 4 + 1 + 1 = 6. In the case before it, the server's
    // numbers already hold both readings, and nothing may be added.
    const Case cases[] = {
        {"of yesterday, which the server lacks", 0, 0, {{1, 1300}}, 0, 5},
        {"of today, which it lacks", 0, 0, {{1, 1300}, {0, 1300}}, 1300, 6},
        {"whose answer was lost", 1300, 6, {{1, 1300}, {0, 1300}}, 1300, 6},
        {"and another device was used today", 1500, 1, {{1, 1300}}, 1500, 6},
    };
    for (const Case& c : cases) {
        const ReadingDays::Known known{Know(2, 1200, 4), Know(0, c.latestTime, c.latestStreak)};
        const auto sum = ReadingDays::Count(known, Make(c.readings), GetGoalOn, now).sum;
        EXPECT_EQ(sum.todayReadTime, c.today) << c.what;
        EXPECT_EQ(sum.currentStreak, c.streak) << c.what;
    }
}

// Read abroad and kept until the family is home, where it was the next day or the one before.
TEST(StatisticsTest, AReadingStaysOnTheDayOfTheClockThatItWasReadBy) {
    Readings readings;
    // By their own clocks these are the 23rd and the 22nd, which extend the four days up to the
    // 21st to 6. In UTC they would fall on the 24th and the 21st and leave a gap. The later one
    // comes first, so the order of the readings mustn't matter.
    for (const char* start : {"2026-12-23T23:50:00-11:00", "2026-12-22T00:10:00+14:00"}) {
        const std::string stored = std::string(R"({"startedAt":")") + start + R"(","duration":1300})";
        const auto reading = Json::Read<std::shared_ptr<Model::BookReadingData>>(stored);
        EXPECT_NE(Json::Write(*reading).find(start), std::string::npos);
        readings.push_back(reading);
    }
    const auto days = ReadingDays::Count({Know(3, 1200, 4), Know(3, 1200, 4)}, readings, GetGoalOn, now);
    EXPECT_EQ(days.sum.currentStreak, 6);
}

TEST(StatisticsTest, TokensBelongToTheWeekInWhichTheyWereEarned) {
    const std::vector<Tokens::StreakStep> steps{{5, 100}, {10, 200}};
    struct Case {
        const char* what;
        int daysAgo;   // of the server's numbers
        int readDays;  // since, each with the goal
        int lastWeek, thisWeek, total;
    };
    // A week later the 30 coins of "this week" become those of last week and the old 7 drop out;
    // the total stays. Counting on from a streak of 3, the fifth day is Saturday of last week: 30
    // + 100 = 130. The tenth is today and brings 200, so the total is 90 + 100 + 200 = 390.
    const Case cases[] = {
        {"this week", 0, 0, 7, 30, 90},
        {"last week", 7, 0, 30, 0, 90},
        {"two weeks ago", 14, 0, 0, 0, 90},
        {"the fifth day in a row was last week", 7, 3, 130, 0, 190},
        {"and the tenth is today", 7, 7, 130, 200, 390},
    };
    for (const Case& c : cases) {
        auto known = Know(c.daysAgo, 1200, 3);
        known.lastWeekTokenCount = 7;
        known.thisWeekTokenCount = 30;
        known.totalTokenCount = 90;
        std::vector<Reading> readings;
        // Counts from the day after the server's numbers towards today, without a gap that would
        // end the streak.
        for (int day = 1; day <= c.readDays; ++day) readings.push_back({c.daysAgo - day, 1200});
        const auto days = ReadingDays::Count({known, known}, Make(readings), GetGoalOn, now);
        const Tokens earned = Tokens::CountStreaks(days.reached, steps, now);
        EXPECT_EQ(days.sum.lastWeekTokenCount + earned.lastWeek, c.lastWeek) << c.what;
        EXPECT_EQ(days.sum.thisWeekTokenCount + earned.thisWeek, c.thisWeek) << c.what;
        EXPECT_EQ(days.sum.totalTokenCount + earned.total, c.total) << c.what;
    }
}

}  // namespace
