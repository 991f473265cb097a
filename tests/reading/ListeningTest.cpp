/*
 * Checks how the stretches of a sound that were heard are turned into pages and reading time,
 * without running the program. A test moves the position with JumpTo, marks time as heard with
 * HearUpTo and then asks for the reading.
 */
#include "reader/audio/ListeningRecord.h"

#include <gtest/gtest.h>

#include "reader/audio/AudioBook.h"

TEST(ListeningRecord, CountsWhatWasHeardAsPages) {
    struct Case {
        const char* name;
        std::vector<std::pair<float, float>> spans;
        float listened;
        std::vector<int> pages;
        float duration;
    };
    // Of a book of five pages and 100 seconds.
    const Case cases[] = {{"nothing", {}, 0, {}, 0},
                          {"heard twice", {{20, 50}, {0, 30}, {5, 10}}, 50, {0, 1, 2}, 60},
                          {"with a gap", {{0, 30}, {40, 50}}, 40, {0, 1}, 40},
                          {"skipped to the end", {{0, 10}, {100, 100}}, 10, {0}, 20},
                          {"four fifths are all", {{10, 90}}, 80, {0, 1, 2, 3, 4}, 80}};
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        ListeningRecord listening(5, 100);
        for (const auto& [start, end] : each.spans) {
            listening.JumpTo(start);
            listening.HearUpTo(end);
        }
        EXPECT_FLOAT_EQ(listening.GetListenedTime(), each.listened);
        // Pages are counted from the first, by the amount heard and not by the place. A page is 20
        // seconds here, so 50 seconds touch three pages and count as 60. From four fifths on, all
        // pages count.
        EXPECT_EQ(listening.MakeReading().pagesVisited, each.pages);
        EXPECT_FLOAT_EQ(listening.MakeReading().duration, each.duration);
    }
    EXPECT_TRUE(ListeningRecord(0, 0).MakeReading().pagesVisited.empty())
        << "a book that the catalogue lacks";
}

TEST(ListeningRecord, ShowsHoursOnlyWhereThereAreSome) {
    // Fractions are cut off: 754.9 seconds are 12:34, not 12:35.
    EXPECT_EQ(AudioBook::FormatTimeToString(754.9f), "12:34");
    EXPECT_EQ(AudioBook::FormatTimeToString(3605), "1:00:05");
}

TEST(ListeningRecord, GivesEachDayItsOwnTime) {
    ListeningRecord listening(5, 100);
    listening.HearUpTo(50);
    // The position and the stretches heard so far remain, so the pages come to five, but the
    // duration starts again at zero.
    listening.BeginAnew();
    listening.HearUpTo(100);
    EXPECT_EQ(listening.MakeReading().pagesVisited.size(), 5u);
    EXPECT_FLOAT_EQ(listening.MakeReading().duration, 50);
}
