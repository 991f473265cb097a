/*
 * Checks what the service works out from the readings and game results that a child sends: reading
 * time, streaks, rewards and reports. The tests post through Read or directly, then fetch the
 * statistics, the notification links or a report. What is posted adds up within a test, so the
 * order of the calls matters. Start times carry their own offset from universal time, and several
 * results depend on it.
 */
#include "service/CallTest.h"

namespace {

// Ines, who has read nothing yet and whose goal is twenty minutes, on Wednesday 18 March 2026.
class ProgressTest : public CallTest {
protected:
    ProgressTest()
        : CallTest({"--people", "tests/api/people.json", "--packed", "tests/api/books", "--time",
                    "2026-03-18T10:30:00Z"}) {
        SignIn("ines.park", "Ines-reads10");
    }

    // The start is the day and time within March 2026, with its offset. A whole reading visits
    // pages 0 to 19, any other only page 0.
    void Read(int book, const std::string& start, int seconds, bool isWhole = false) {
        Data pages{0};
        for (int page = 1; isWhole && page < 20; ++page) pages.push_back(page);
        const Data reading{{"bookId", std::to_string(book)},
                           {"startedAt", "2026-03-" + start},
                           {"duration", seconds},
                           {"pagesVisited", pages},
                           {"lastPageVisited", 0}};
        Post("child/13/readBook", {{"results", Data::array({reading})}});
    }
    Data GetStatistics() { return Get("users/me")["statistics"]; }
    Lines GetLinks() {
        Lines links;
        for (const Data& notification : Get("notifications?locale=cn")) links.push_back(notification["link"]);
        return links;
    }
};

TEST_F(ProgressTest, CountsWhatComesTwiceOnce) {
    Read(11, "18T09:00:00.25+01:00", 600);
    Read(11, "18T09:00:00.25+01:00", 600);
    // 09:00:00.25 at +01:00 is 08:00:00.25 in universal time, so this is the same reading a third
    // time. Only the other book adds to it: 600 + 600 = 1200.
    Read(11, "18T08:00:00.25Z", 600);
    Read(12, "18T09:00:00.25+01:00", 600);
    Data game{{"bookId", "11"},   {"beginsAt", "2026-03-18T09:01:00Z"},
              {"duration", 90},   {"gameTypeId", "maze"},
              {"readerId", "13"}, {"pageNumber", 4},
              {"status", true}};
    Post("child/13/gamePlayResult", {{"results", {game, game}}});
    // Another page makes another result. The first game is sent three times in all but kept once,
    // so two results of 90 give 180.
    Data other = game;
    other["pageNumber"] = 5;
    Post("child/13/gamePlayResult", {{"results", {game, other}}});

    EXPECT_EQ(GetStatistics()["todayReadTime"], 1200);
    EXPECT_EQ(Get("child/13/bookUserData?locale=en")[0]["timeSpent"], 600);
    EXPECT_EQ(Get("child/13/gamePlayResults").size(), 2);
    EXPECT_EQ(Get("child/13/stat")["gameMinutes"], 180);
}

TEST_F(ProgressTest, RewardsABookAndAPlaylistOnce) {
    Read(11, "17T09:00:00Z", 300);
    EXPECT_EQ(GetLinks(), Lines{});
    // The book is finished and the playlist claimed on two days, yet each reward may appear once.
    // The readings add up to 600 and 300 seconds on these days, below the goal of 1200, so no
    // streak joins the links.
    for (const char* start : {"17T10:00:00Z", "18T10:00:00Z"}) {
        Read(11, start, 300, true);
        Post("child/13/playlistBadgeClaim", Data::parse(R"({"playlists": [{"id": "43", "bookIds": []}]})"));
    }
    EXPECT_EQ(GetLinks(), (Lines{"bookbadge://11", "playlistbadge://43", "comptest://507"}));
    EXPECT_EQ(Get("users/me")["badges"], (Data{51, 56}));
    EXPECT_EQ(GetStatistics()["thisWeekTokenCount"], 20);
    EXPECT_EQ(Get("child/13/comprehensionTests")["tests"].back()["testId"], 507);
}

TEST_F(ProgressTest, ADayThatComesLateJoinsTwoStreaks) {
    for (const std::string day : {"13", "14", "16", "17"}) Read(11, day + "T09:00:00Z", 1200);
    // 700 seconds miss the goal of 1200, which leaves the 13th and 14th apart from the 16th and
    // 17th. Today's 100 seconds do not break the streak of 2.
    Read(11, "15T09:00:00Z", 700);
    Read(11, "18T09:00:00Z", 100);
    EXPECT_EQ(GetStatistics()["currentStreak"], 2);
    // Now the 15th has 1400 seconds and joins both pairs into five days. The reading after it
    // passes the goal again but must not bring a second message.
    Read(11, "15T19:00:00Z", 700);
    Read(11, "15T20:00:00Z", 700);
    EXPECT_EQ(GetStatistics()["currentStreak"], 5);
    EXPECT_EQ(GetLinks(), (Lines{"streakbadge://2", "streakbadge://2", "streakbadge://5"}));

    // A higher goal takes no earlier day away.
    Call(HttpRequest::Method::Put, "child/13/readGoal", {{"readTimeGoal", 3600}});
    // The range reaches into April, but the answer ends with today, the 18th. The 17th keeps the
    // goal it was read under.
    const Data days =
        Get("child/13/streakHistory?filters%5BdateFrom%5D=2026-03-17&filters%5BdateTo%5D=2026-04-01");
    EXPECT_EQ(days, Data::parse(R"([
        {"day": "2026-03-17T00:00:00", "streak": 5, "readTimeGoal": 1200, "readTime": 1200},
        {"day": "2026-03-18T00:00:00", "streak": 0, "readTimeGoal": 3600, "readTime": 100}])"));
}

// The service's clock stands at half past ten in the morning, in universal time.
TEST_F(ProgressTest, TodayIsTheChildsDay) {
    Read(11, "18T10:00:00Z", 1200);
    EXPECT_EQ(GetStatistics()["todayReadTime"], 1200);
    // This is 10:05 on the 18th in universal time, but the child's date is already the 19th. The
    // new day starts with these 600 seconds, and the 1200 of the day before keep the streak at 1.
    Read(11, "19T00:05:00+14:00", 600);
    EXPECT_EQ(GetStatistics()["todayReadTime"], 600);
    EXPECT_EQ(GetStatistics()["currentStreak"], 1);
    // Also the 18th in universal time, at 10:20, but the 17th for the child, so today moves back.
    Read(11, "17T23:20:00-11:00", 60);
    EXPECT_EQ(GetStatistics()["todayReadTime"], 60);
}

TEST_F(ProgressTest, ReportsTimesByTheChildsClockAndBooksByItsLevel) {
    // The times stand on both sides of 8:00 and at 15:00 on a Tuesday; the 15th is a Sunday.
    // Durations of one to four minutes differ, so a reading put under the wrong heading shows.
    Read(11, "17T07:59:00+08:00", 60);
    Read(11, "17T08:00:00+08:00", 120, true);
    Read(11, "17T15:00:00+08:00", 180);
    Read(999, "15T10:00:00+08:00", 240);  // no longer in the library
    const Data report = Get("child/13/stat");
    const Data expected = Data::parse(R"({
        "readTimeBeforeSchool": 1, "readTimeInSchool": 2, "readTimeAfterSchool": 3, "readTimeWeekend": 4,
        "readingRangeBelow": 1, "readingRangeOnTarget": 0, "readingRangeAbove": 0, "booksCompleted": 1,
        "booksToComplete": 0, "latestBookIds": ["11"], "developedSkillsets": [401]})");
    for (const auto& [name, value] : expected.items()) EXPECT_EQ(report.at(name), value) << name;
}

}  // namespace
