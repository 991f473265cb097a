/*
 * Checks reading, writing and adding to dates, and the Clock that supplies the current date, the
 * frame's delta and random numbers. The tests pin the time zone through the process environment
 * and the date through Clock::SetDate. Both are shared by the whole process, so a test that sets a
 * date goes back to the system's at its end.
 */
#include "base/Clock.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

namespace {

// Sets the zone for the whole process and removes the setting at the end of the scope. Two of
// these must not be nested, as the inner one would end the outer one's zone too.
class LocalZone {
public:
    explicit LocalZone(const char* name) {
        setenv("TZ", name, 1);
        tzset();
    }
    ~LocalZone() {
        unsetenv("TZ");
        tzset();
    }
};

TEST(DateTime, ReadsItsTextForms) {
    const LocalZone zone("Europe/Berlin");
    struct Case {
        const char* text;
        const char* iso;  // null when the text is no date
    };
    // A text without a zone stays without one, and one with an offset is converted to local time:
    // 10:20:30+03:00 is 07:20:30 in UTC and 09:20:30 in Berlin's summer. Fractions keep seven
    // digits and the rest is cut, not rounded, so .123456789 ends in 7. With slashes the day comes
    // first.
    const Case cases[] = {
        {"2024-05-01", "2024-05-01T00:00:00"},
        {"2024-05-01T10:20", "2024-05-01T10:20:00"},
        {"2024-05-01 10:20:30.1200", "2024-05-01T10:20:30.12"},
        {"2024-05-01T10:20:30.123456789Z", "2024-05-01T10:20:30.1234567Z"},
        {"2024-05-01T10:20:30+03:00", "2024-05-01T09:20:30+02:00"},
        {"2024-01-01T00:20:30-0130", "2024-01-01T02:50:30+01:00"},
        {"0001-01-01T00:00:00", "0001-01-01T00:00:00"},
        {"29/02/2024 07:08:09", "2024-02-29T07:08:09"},
        {"1/5/2024 7:08", "2024-05-01T07:08:00"},
        {"29/02/2023", nullptr},
        {"2024-13-01", nullptr},
        {"2024-05-01T24:00:00", nullptr},
        {"2024-05-01T10:20:30Zx", nullptr},
        {"2024-05-01T10:20:30+", nullptr},
        {"0000-01-01", nullptr},
        {"12", nullptr},
        {"", nullptr},
    };
    for (const Case& c : cases) {
        const auto date = DateTime::Parse(c.text);
        EXPECT_EQ(date ? date->ToIso() : "no date", c.iso ? c.iso : "no date") << c.text;
    }
}

TEST(DateTime, LocalTimesKeepTheirInstantThroughText) {
    for (const char* name : {"Europe/Berlin", "Asia/Kolkata", "America/New_York"}) {
        const LocalZone zone(name);
        for (const DateTime date :
             {DateTime::FromDate(2024, 7, 1, 12), DateTime::FromDate(2024, 1, 1, 1, 2, 3),
              DateTime::FromDate(1850, 1, 1), DateTime()}) {
            const DateTime local{date.ticks, DateTime::Zone::Local};
            EXPECT_EQ(DateTime::Parse(local.ToIso()), local) << name << " " << local.ToIso();
        }
    }
}

// Adding stops at the ends of the range instead of wrapping round. 2024 is a leap year, so two
// days after 28 February is 1 March. Weekdays count from Sunday as 0.
TEST(DateTime, StaysWithinItsRange) {
    const DateTime first;
    EXPECT_EQ(first.AddSeconds(-1), first);
    EXPECT_EQ(first.AddDays(2'000'000'000).ToBritish(), "31/12/9999 23:59:59");
    EXPECT_EQ(DateTime::FromDate(2024, 2, 28).AddDays(2).ToSortable(), "2024-03-01 00:00:00Z");
    EXPECT_EQ(DateTime::FromDate(2026, 12, 27).GetParts().weekday, 0);
}

TEST(Clock, TheDateRunsWithGameTimeOnceItIsSet) {
    const LocalZone zone("Asia/Tokyo");
    Clock::SetDate(*DateTime::Parse("2030-01-01T00:00:00Z"));
    const double before = Clock::GetRealTime();
    // Each step of 100 seconds counts as 0.25 at most, so eight of them move the date and the real
    // time by 2 seconds.
    for (int i = 0; i < 8; ++i) Clock::Advance(100);
    EXPECT_EQ(Clock::GetDelta(), 0.25f) << "a slow load must not skip anything";
    EXPECT_EQ(Clock::GetNow().ToIso(), "2030-01-01T09:00:02+09:00");
    EXPECT_DOUBLE_EQ(Clock::GetRealTime(), before + 2);
    Clock::UseSystemDate();
    EXPECT_GE(Clock::GetRealTime(), before + 2);
    EXPECT_NE(Clock::GetUtcNow().GetParts().year, 2030);
}

TEST(Clock, FollowsTheComputerToAnotherZone) {
    const LocalZone home("Europe/Berlin");
    Clock::SetDate(*DateTime::Parse("2030-01-01T00:00:00Z"));
    EXPECT_EQ(Clock::GetNow().GetParts().hour, 1);
    setenv("TZ", "Asia/Tokyo", 1);
    // A step without time is enough for the clock to take up the new zone: midnight UTC is 1
    // o'clock in Berlin and 9 in Tokyo.
    Clock::Advance(0);
    EXPECT_EQ(Clock::GetNow().GetParts().hour, 9);
    Clock::UseSystemDate();
}

TEST(Clock, ASeedRepeatsTheSameNumbers) {
    Clock::SetSeed(5);
    const int whole = Clock::GetRandom(1000);
    const float part = Clock::GetRandom();
    Clock::SetSeed(5);
    EXPECT_EQ(Clock::GetRandom(1000), whole);
    EXPECT_EQ(Clock::GetRandom(), part);
}

}  // namespace
