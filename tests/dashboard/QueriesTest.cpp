/*
 * Runs the dashboard's queries by name against demo data and checks the texts and flags of the
 * models that come back. A test usually logs in, changes the stored child or hands in server
 * figures, then runs a query and compares its members. The tests work on shared state: the stored
 * children, the static server figures, the rules for the server's answers and, in two tests, the
 * time zone of the process. Rules are set before the login, while changes to a child follow it.
 */
#include "base/Clock.h"
#include "base/Json.h"
#include "dashboard/statistics/DashboardStatLoader.h"
#include "data_model/catalogue/Book.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "data_model/providers/ITermProvider.h"
#include "local_db/DatabaseTables.h"
#include "local_db/LocalData.h"
#include "screens/models/assessments/Tests.h"
#include "screens/models/dashboard/Badge.h"
#include "screens/models/dashboard/DashboardStatistics.h"
#include "screens/models/dashboard/TopicList.h"
#include "screens/models/dashboard/VoiceRecordingDetailsList.h"
#include "session/DemoTest.h"
#include "session/UserModels.h"
#include "session/Users.h"

namespace {

using namespace ScreenModel;

class QueriesTest : public DemoTest {
protected:
    // The server figures are static and outlive the fixture, so without this the next test would
    // start with the figures of the last one.
    ~QueriesTest() override { DashboardStatLoader::userStats.clear(); }

    // Theo has to be the active child, because the helpers below write to his record while the
    // queries read that of the active one.
    void LogInTheo() {
        LogIn();
        SwitchUser(theo);
    }

    static DashboardStatistics GetFigures() { return Run<DashboardStatistics>("DashboardActiveStatistics"); }

    // Replaces Theo's statistics with a fresh object instead of editing the old one, so a test
    // sees only what its callback sets. The date is now, which makes the figures count as today's.
    static DashboardStatistics GetFigures(const std::function<void(Model::UserStatistic&)>& count) {
        ChangeChild(theo, [&](Model::Child& child) {
            const auto statistic = std::make_shared<Model::UserStatistic>();
            statistic->date = Clock::GetNow();
            count(*statistic);
            child.statistics = statistic;
        });
        return GetFigures();
    }

    // Adds figures as if the server had sent them for Theo; they stay in the static store until
    // the fixture is destroyed.
    static void GiveServerFigures(const char* json) {
        DashboardStatLoader::AddUserStat(
            theo, std::make_shared<Model::DashboardStat>(Json::Read<Model::DashboardStat>(json)));
    }
};

TEST_F(QueriesTest, TimesAreRoundedToMinutes) {
    LogInTheo();
    // Each time lies on a half minute, and halves go to the even neighbour: 150 s is 2.5 minutes
    // and gives 2, while 210 s is 3.5 and gives 4. The total is rounded before it is split into
    // hours, so 7170 s, or 119.5 minutes, reads 2 h 0 m and not 1 h 60 m.
    const std::tuple<float, const char*, const char*> cases[]{{150, "2 min", "0 h 2 m"},
                                                              {210, "4 min", "0 h 4 m"},
                                                              {3690, "62 min", "1 h 2 m"},
                                                              {7170, "120 min", "2 h 0 m"}};
    for (const auto& each : cases) {
        const auto figures =
            GetFigures([&](auto& count) { count.todayReadTime = count.totalReadTime = std::get<0>(each); });
        EXPECT_EQ(figures.todayReadTime, std::get<1>(each));
        EXPECT_EQ(figures.totalReadTime, std::get<2>(each));
    }
}

TEST_F(QueriesTest, AStreakAimsAtTheNextMedal) {
    LogInTheo();
    // The last number tells how many of the medals for 2, 5, 10 and 20 days the longest streak has
    // earned. A streak of 12 days has passed three of them and aims at 20; one of exactly 20 has
    // them all.
    const std::tuple<int, const char*, int> cases[]{{1, "1 day: Read 2 days in a row!", 0},
                                                    {2, "2 days: Read 5 days in a row!", 1},
                                                    {9, "9 days: Read 10 days in a row!", 2},
                                                    {12, "12 days: Read 20 days in a row!", 3},
                                                    {20, "20 days: All badges earned!", 4}};
    for (const auto& each : cases) {
        const auto figures =
            GetFigures([&](auto& count) { count.currentStreak = count.longesStreak = std::get<0>(each); });
        EXPECT_EQ(figures.currentStreak + ": " + figures.badgeClaimText, std::get<1>(each));
        // The four flags are added as numbers, so the sum is the count of medals won.
        EXPECT_EQ(figures.longestTwoDayStreak + figures.longestFiveDayStreak + figures.longestTenDayStreak +
                      figures.longestTwentyDayStreak,
                  std::get<2>(each));
    }
}

TEST_F(QueriesTest, LocalFiguresDoNotNeedTheServers) {
    // Nobody has logged in yet, and the query still has to answer without failing.
    EXPECT_EQ(GetFigures().todayReadTime + GetFigures().currentStreak, "0 m");
    LogInTheo();
    const auto local = GetFigures();
    EXPECT_TRUE(local.isOffline && local.isMyDashboard && !local.hasLatestBooks);
    EXPECT_EQ(local.currentStreak + " " + local.levelProgressTitle + " " + local.levelProgressPercentage,
              "6 days Level 3 60%");
    EXPECT_EQ(local.totalBadges, "5");  // those for streaks don't count

    // Only the server's figures fill these members. 179 minutes show as 2 full hours, not 3, and
    // 0.825 shows as 82. The id "gone" belongs to no book and has to be skipped.
    GiveServerFigures(
        R"({"gameMinutes": 179, "lirraScore": 0.825, "readingRangeBelow": 2.5, "latestBookIds": ["12", "gone", "11"]})");
    const auto whole = GetFigures();
    EXPECT_FALSE(whole.isOffline);
    EXPECT_EQ(whole.gameMinutes + " " + whole.lirraScore + " " + whole.readingRangeBelow,
              "2 82 Easy: 2 books");
    // The books keep the server's order, 12 before 11, with the unknown one left out between them.
    EXPECT_EQ(Column(whole, "id"), (Lines{"12", "11"}));

    // Blocks both of the books that were listed above. The new login follows the rule so that the
    // blacklist is fetched again.
    SetRules(
        R"([{"call": "GET mobile/books/blacklist", "times": -1, "body": {"result": {"bookIds": [11, 12]}}}])");
    LogInTheo();
    EXPECT_FALSE(GetFigures().hasLatestBooks) << "a blocked book is offered";
}

TEST_F(QueriesTest, WhatTheServerHasNotCountedYetCounts) {
    LogIn();
    SwitchUser(ines);
    // Picks a book whose completion must change something: it has a badge, belongs to the level of
    // the active child and is not read to the end. A finished book would leave the progress and
    // the badge as they were.
    const auto isUnfinished = [](const Model::Book& book) {
        const auto child = Users::GetActiveChild();
        return book.badges && std::ranges::count(book.terms, child->level->GetId()) > 0 &&
               LocalData::statisticsProvider().GetBookReadingProgres(&book, child.get()) < 1;
    };
    const auto book = LocalData::bookTable().SelectItem(isUnfinished);
    ASSERT_TRUE(book);
    // Records an hour's reading of every page, numbered from 0, that started an hour ago and so
    // ends now. The child is a parameter, so the same reading can be given to a sibling first.
    const auto read = [&](const std::string& childId) {
        const auto reading = std::make_shared<Model::BookReadingData>();
        reading->bookId = book->id;
        reading->userId = childId;
        reading->startedAt = Clock::GetNow().AddSeconds(-3600);
        reading->duration = 3600;
        for (int page = 0; page < book->numberOfPages; ++page) reading->pagesVisited.push_back(page);
        DatabaseTables::Get().mBookReadingDataTable.SendData(reading, false);
    };
    const auto hasBadge = [&] {
        return Run<Badge>("BadgeWithBook", {{"badgeId", book->badges->GetId()}}).claimed;
    };
    // Mila's reading must not count for Ines, who is the active child, so her streak stays at 21
    // days and the badge unclaimed.
    read(mila);
    const auto before = GetFigures();
    EXPECT_EQ(before.currentStreak, "21 days");
    EXPECT_FALSE(hasBadge());
    // The same reading under Ines's id adds a day to the streak, raises the level's progress and
    // wins exactly one badge, though no new server figures have come in.
    read(ines);
    const auto after = GetFigures();
    EXPECT_EQ(after.currentStreak, "22 days");
    EXPECT_GT(after.levelProgress, before.levelProgress);
    EXPECT_EQ(std::stoi(after.totalBadges), std::stoi(before.totalBadges) + 1);
    EXPECT_TRUE(hasBadge());
}

TEST_F(QueriesTest, TheServersTimesAreUniversalUnlessTheyNameAZone) {
    setenv("TZ", "Asia/Shanghai", true);
    // The C library may go on using the old zone until it is told to read TZ again.
    tzset();
    SetTime("2026-03-10T07:00:00");
    // The four spellings name one moment, 22:30 on the 9th in Greenwich, which is 06:30 on the
    // 10th in Shanghai. Taken as local time, the first would fall on the day before, and its 480
    // seconds would not count as today's 8 minutes.
    for (const std::string date : {"09T22:30:00", "09T22:30:00Z", "09T22:30:00+0000", "09T23:30:00+01:00"}) {
        SetRules(R"([{"call": "GET mobile/children", "body": [{"id": 12, "statistics": {"date": "2026-03-)" +
                 date + R"(", "todayReadTime": 480}}]}])");
        LogInTheo();
        EXPECT_EQ(GetFigures().todayReadTimePlain, "8") << date;
    }
}

// Half past eight in the evening, which is tomorrow in Greenwich. A deadline is a day, and stays on it.
TEST_F(QueriesTest, DatesAreThoseOfTheFamilysClock) {
    const std::string voices =
        R"({"result": [{"recordingId": "a", "bookId": "11", "recordTime": "2026-03-11T00:30:00"}]})";
    const std::string tests = R"({"result": {"tests": [
        {"testId": 1, "title": "Taken", "questions": [{}], "results": [{}], "timeOfCompletion": "2026-03-11 00:30:00"},
        {"testId": 2, "title": "To take", "questions": [{}], "exp": "2026-03-20T00:00:00Z"}]}})";
    // Json::Write turns each answer into a quoted and escaped JSON string, so the body that
    // arrives is text which itself holds JSON.
    SetRules(R"([{"call": "GET mobile/child/12/analizedVoices", "times": -1, "body": )" +
             Json::Write(voices) +
             R"(}, {"call": "GET mobile/child/12/comprehensionTests", "times": -1, "body": )" +
             Json::Write(tests) + "}]");
    LogInTheo();
    setenv("TZ", "America/New_York", true);
    tzset();
    SetTime("2026-03-10T21:00:00");
    // A date without a zone has to be taken as universal too, so both kinds give the same day in
    // New York.
    for (const auto zone : {DateTime::Zone::None, DateTime::Zone::Utc}) {
        const auto child = ChangeChild(theo, [&](Model::Child& each) {
            each.lexileTestDate = DateTime::FromDate(2026, 3, 11, 0, 30, 0, zone);
        });
        EXPECT_EQ(Query::CreateProfileFromUser(child)->lexileTestDate, "10 March 2026");
    }
    EXPECT_EQ(Column(Run<VoiceRecordingDetailsList>("VoiceRecordingDetails"), "dateOfRecording"),
              Lines{"10 March 2026"});
    const auto list = Run<Tests>("TestsChild");
    // The server names the taken test first, but the list starts with the one still to take. Its
    // deadline is midnight in Greenwich, which converted to New York would wrongly read 19 March,
    // whereas the time of completion is converted and moves from the 11th to the 10th.
    EXPECT_EQ(Column(list, "exp").front() + Column(list, "timeOfCompletion").back(),
              "20 March 202610 March 2026");
}

TEST_F(QueriesTest, TheGoalThatTheCardNamesIsTheOneThatFillsTheRing) {
    LogInTheo();
    // Each case holds the stored goal in seconds, the minutes on the card and the filled part for
    // 360 seconds read. Without a goal 20 minutes apply, so 360 / 1200 gives 0.3. A goal of 240 s
    // is raised to 5 minutes, and 360 / 300 is cut to 1.
    const std::tuple<std::optional<int>, const char*, float> cases[]{
        {{}, "20", 0.3f}, {240, "5", 1}, {900, "15", 0.4f}, {5400, "90", 0.0667f}};
    for (const auto& [seconds, named, filled] : cases) {
        ChangeChild(theo, [&](Model::Child& child) { child.readTimeGoal = seconds; });
        EXPECT_EQ(GetFigures([](auto& count) { count.todayReadTime = 360; }).readTimeGoal, named);
        EXPECT_NEAR(LocalData::statisticsProvider().TodayGoalProgress(theo), filled, 0.001f) << named;
    }
}

TEST_F(QueriesTest, ALevelWithoutBooksHasNoProgress) {
    LogInTheo();
    ChangeChild(theo, [](Model::Child& child) {
        // The new level has a title that no book goes with, so there is nothing to divide by and
        // the text must be N/A instead of a percentage.
        const auto level = std::make_shared<Model::Level>();
        level->title = "77";
        child.level = level;
    });
    EXPECT_EQ(GetFigures().levelProgressPercentage, "N/A");
    EXPECT_FALSE(GetFigures().levelProgressOnLeft);
}

TEST_F(QueriesTest, EarnedBadgesComeFirstAndOfThoseTheLatest) {
    LogInTheo();
    const Lines inTableOrder = Column(Run<Badges>("DashboardActiveBadges"), "bookId");
    ASSERT_EQ(inTableOrder.size(), 8u);
    // Place 4 holds the last of the five earned badges and place 7 the last one of all, which is
    // not earned. These references stay valid because the list is never changed.
    const std::string &finished = inTableOrder[4], &unfinished = inTableOrder[7];
    // The unfinished book is named as the more recent one, yet being earned weighs more: the
    // finished one must lead and the other stay last.
    GiveServerFigures((R"({"latestBookIds": [")" + unfinished + R"(", ")" + finished + R"("]})").c_str());
    const Lines recent = Column(Run<Badges>("DashboardActiveBadges"), "bookId");
    EXPECT_EQ(recent.front(), finished);
    EXPECT_EQ(recent.back(), unfinished);

    std::string marks;
    // Draws each row as one character, so a failure shows the whole order at once.
    for (const auto& row : Run<Badges>("DashboardBadges").items)
        marks += row->GetPropertyValue<bool>("claimed") ? '#' : '.';
    EXPECT_EQ(marks, "#####.......");
    EXPECT_EQ(Run<Badges>("DashboardBadgesLimited").items.size(), 5u);
}

TEST_F(QueriesTest, ABadgeOutlastsItsBook) {
    SetRules(
        R"([{"call": "GET mobile/books/blacklist", "times": -1, "body": {"result": {"bookIds": [11]}}}])");
    LogInTheo();
    // Makes sure that the book is really hidden, as the comparison below would prove nothing
    // otherwise.
    ASSERT_FALSE(LocalData::FindVisibleBook("11"));
    int won = 0;
    for (const auto& row : Run<Badges>("DashboardBadges").items)
        won += row->GetPropertyValue<bool>("claimed");
    // The list and the total must agree even when the book of an earned badge is blocked.
    EXPECT_EQ(std::to_string(won), GetFigures().totalBadges);
}

TEST_F(QueriesTest, ABadgeListsItsBooks) {
    LogInTheo();
    const auto find = [](const std::string& id) { return Run<Badge>("BadgeWithBook", {{"badgeId", id}}); };
    EXPECT_EQ(Column(find(LocalData::bookTable().GetById("11")->badges->GetId()), "id"), Lines{"11"});
    // A badge for a streak belongs to no single book, so the model hides its book.
    EXPECT_TRUE(find(LocalData::badgeTable()
                         .SelectItem([](const auto& badge) { return badge.streak.has_value(); })
                         ->GetId())
                    .bookIsHided);
    EXPECT_EQ(find("unknown").id, "");
}

TEST_F(QueriesTest, AtMostFourTopicsAreShown) {
    LogInTheo();
    ChangeChild(theo, [](Model::Child& child) {
        // The optional list has to exist before topics can be added to it. All the topics are
        // chosen, to go beyond the limit of four.
        child.interestedTopics.emplace();
        for (const auto& topic : LocalData::termProvider().GetTopicTerms())
            child.interestedTopics->push_back(topic->GetId());
    });
    const auto many = Run<TopicList>("DashboardTopicsLimited");
    EXPECT_EQ(many.items.size(), 4u);
    EXPECT_TRUE(std::ranges::is_sorted(Column(many, "title")));
    // Joining both texts also shows that only one of them is filled.
    EXPECT_EQ(many.topicButtonText + many.topicText, "Change topics");

    ChangeChild(theo, [](Model::Child& child) { child.interestedTopics.reset(); });
    EXPECT_EQ(Run<TopicList>("DashboardTopicsLimited").topicButtonText, "Choose topics");
}

TEST_F(QueriesTest, EveryRecordingGetsARowWhateverItLacks) {
    // Each recording lacks more than the one before: the second has an unknown book and an
    // unreadable date, the third no book id and no date, the last no page either.
    const std::string recordings = R"({"result": [
        {"id": "1", "recordingId": "a", "bookId": "11", "pageNumber": 4, "result": 1, "recordTime": "2024-03-05T10:00:00"},
        {"id": "2", "recordingId": "b", "bookId": "gone", "pageNumber": 2, "result": 0.875, "recordTime": "lately"},
        {"id": "3", "recordingId": "c", "pageNumber": 3, "result": 0.6},
        {"id": "4", "recordingId": "d", "result": 0.4873421}]})";
    SetRules(R"([{"call": "GET mobile/child/12/analizedVoices", "times": -1, "body": )" +
             Json::Write(recordings) + "}]");
    LogInTheo();
    const auto list =
        Run<VoiceRecordingDetailsList>("VoiceRecordingDetails", {{"selectedVoiceRecordingId", "b"}});
    // The results keep one decimal at most and drop a zero, so 0.4873421 reads 48.7% and 0.6 reads
    // 60%. The size is settled here too, before rows are taken by index.
    ASSERT_EQ(Column(list, "voiceRecordingResult"), (Lines{"100%", "87.5%", "60%", "48.7%"}));
    const auto row = [&](std::size_t i) { return dynamic_cast<VoiceRecordingResultModel&>(*list.items[i]); };
    EXPECT_EQ(row(0).bookTitleAndPage + ", " + row(0).dateOfRecording,
              "The Other Sock - Page 4, 05 March 2024");
    // An unknown book gets a general title, and a date that can't be read adds no text.
    EXPECT_EQ(row(1).bookTitleAndPage + row(1).dateOfRecording, "A book - Page 2");
    EXPECT_TRUE(row(0).voiceRecordingExcellent && row(1).SeletectedItem && !row(0).SeletectedItem);
    // 87.5% and 60% share a colour and 48.7% has another, so the border lies between the last two.
    EXPECT_EQ(row(1).colorVoiceRecordingResult, row(2).colorVoiceRecordingResult);
    EXPECT_NE(row(2).colorVoiceRecordingResult, row(3).colorVoiceRecordingResult);

    EXPECT_EQ(Run<VoiceRecordingDetailsList>("VoiceRecordingDetailsLimited").items.size(), 3u);
    SwitchUser(mila);
    EXPECT_FALSE(Run<VoiceRecordingDetailsList>("VoiceRecordingDetailsLimited").hasVoiceRecordings);
}

}  // namespace
