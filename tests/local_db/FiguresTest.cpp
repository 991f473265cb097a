/*
 * Checks that the reading figures a child sees stay right while requests fail, hang or answer
 * late, while users change, and across restarts, days and time zones. A reading goes into the
 * reading table, the statistics provider combines it with the account's numbers, and GetFigures
 * turns the result into one line of text. Follow collects that line after each frame, so a number
 * that is wrong for a single frame shows up as a second entry in the set. Tests that move the
 * clock put it back at their end, because it is shared by the whole program.
 */
#include <set>
#include <thread>

#include "api/endpoints/children/ReadingHistoryEndpoint.h"
#include "base/Clock.h"
#include "device/Device.h"
#include "local_db/DatabaseTest.h"
#include "net/HttpClient.h"
#include "scene/FrameLoop.h"

namespace {

struct Trouble {
    // Becomes part of the test's name, so it may hold only letters, digits and underscores and
    // must be unique.
    const char* what;
    const char* rules;
};

// Mila, who reached her goal yesterday, reaches today's with a whole book.
class FiguresTest : public DatabaseTest {
protected:
    static constexpr const char* mila = "11";

    void Read() { ReadPages(0, tables->mBookTable.GetById("11")->numberOfPages); }

    // The end is exclusive. However few the pages are, a call adds ten minutes, which is enough
    // for the daily goal.
    void ReadPages(int first, int end) {
        const auto book = tables->mBookTable.GetById("11");
        const auto reading = std::make_shared<Model::BookReadingData>();
        reading->userId = mila;
        reading->bookId = book->id;
        reading->startedAt = Clock::GetNow();
        reading->duration = 600;
        for (int page = first; page < end; ++page) reading->pagesVisited.push_back(page);
        tables->mBookReadingDataTable.SendData(reading);
    }

    std::string GetFigures() {
        const auto& provider = tables->mStatisticsProvider;
        const auto child = std::dynamic_pointer_cast<const Model::Child>(tables->mUserTable.GetUser(mila));
        const auto book = tables->mBookTable.GetById("11");
        const auto figures = provider.GetStatistics(mila).value_or(Model::UserStatistic());
        const auto minutes = [](float seconds) { return std::to_string(static_cast<int>(seconds / 60)); };
        // The badge may come from the account or, before the account knows of it, from the
        // finished book. Asking both keeps it from vanishing in between.
        const bool hasBadge = std::ranges::count(child->badges.value(), book->badges->GetId()) > 0 ||
                              provider.HasJustFinished(*book, *child);
        return minutes(figures.todayReadTime) + " of " + minutes(figures.totalReadTime) + " minutes, " +
               std::to_string(figures.currentStreak) + " days, " + std::to_string(figures.totalTokenCount) +
               " coins" + (hasBadge ? ", a badge" : "");
    }

    // All that is seen until everything is answered.
    std::set<std::string> Follow() {
        std::set<std::string> seen;
        // Runs at least one frame, so the set is never empty. The short sleep gives the requests
        // real time to be answered.
        do {
            FrameLoop::RunFrame(0.01f);
            seen.insert(GetFigures());
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        } while (HttpClient::IsBusy());
        return seen;
    }
};

class FiguresInTroubleTest : public FiguresTest, public testing::WithParamInterface<Trouble> {};

TEST_P(FiguresInTroubleTest, StayWhateverBecomesOfAReading) {
    const std::set<std::string> after{"10 of 20 minutes, 2 days, 40 coins, a badge"};
    Start();
    LogIn("mila.park", "Mila-reads4");
    EXPECT_EQ(GetFigures(), "0 of 10 minutes, 1 days, 10 coins");
    SetRules(GetParam().rules);
    // This refresh starts before the book is read, so its answer may arrive afterwards and know
    // nothing of the reading.
    tables->mUserTable.RefreshTable({}, true);
    for (int i = 0; i < 20; ++i) {
        FrameLoop::RunFrame(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    Read();
    tables->mUserTable.RefreshTable({}, true);
    EXPECT_EQ(Follow(), after) << "sending";
    tables->mBookUserDataTable.ForceRefresh();
    EXPECT_EQ(Follow(), after) << "with newer books";
    tables->mUserTable.RefreshTable({}, true);
    EXPECT_EQ(Follow(), after) << "with a newer account";

    Restart();
    Device::Get().hasNetwork = false;
    // Initialize without any frames: the figures must be there at once, from the disk alone.
    tables->Initialize();
    EXPECT_EQ(GetFigures(), *after.begin()) << "at the next start";
    // Ten more minutes on the same day raise both times, but neither the days nor the coins nor
    // the badge.
    Read();
    const std::set<std::string> afterTwo{"20 of 30 minutes, 2 days, 40 coins, a badge"};
    EXPECT_EQ(GetFigures(), *afterTwo.begin()) << "the second time a book earns nothing";

    SetRules("[]");
    Device::Get().hasNetwork = true;
    tables->mUserTable.RefreshTable({}, true);
    EXPECT_EQ(Follow(), afterTwo) << "when all is well";
    // Once all readings are delivered, the earlier statistics kept beside them have to be gone
    // too.
    EXPECT_TRUE(tables->mBookReadingDataTable.GetNotSent().empty());
    EXPECT_EQ(tables->mUserTable.GetEarlierStatistics(mila), nullptr);
}

TEST_F(FiguresTest, CoinsAreOfTheWeekInWhichTheBookWasFinished) {
    Start();
    LogIn("mila.park", "Mila-reads4");
    // The account can't be fetched, so the first page is sent but its effect on the numbers has to
    // be worked out here.
    SetRules(R"([{"call": "GET mobile/users/me", "status": 503, "times": -1}])");
    ReadPages(0, 1);
    Follow();
    ASSERT_TRUE(tables->mBookReadingDataTable.GetQueue().empty());

    // Two weeks put the first page outside both this week and the last one. The 20 coins must
    // count for now, when the last page is read.
    Clock::SetDate(Clock::GetNow().AddDays(14));
    Device::Get().hasNetwork = false;
    ReadPages(1, tables->mBookTable.GetById("11")->numberOfPages);
    EXPECT_EQ(tables->mStatisticsProvider.GetStatistics(mila)->thisWeekTokenCount, 20);
    Clock::UseSystemDate();
}

TEST_F(FiguresTest, AFinishedBookStaysFinishedWhileAReadingWaitsAndSomebodyElseSignsIn) {
    Start();
    LogIn("mila.park", "Mila-reads4");
    Read();
    RunFrames();
    const auto getPages = [&] { return tables->mBookUserDataTable.GetById("11_11")->pagesVisited; };
    const auto pages = getPages();
    ASSERT_EQ(pages.value().size(), tables->mBookTable.GetById("11")->numberOfPages);

    SetRules(R"([{"call": "POST mobile/child/11/readBook", "status": 503, "times": -1}])");
    // Only this one page waits. If it replaced what is known of the book on signing in again, one
    // page would be left of the whole list.
    ReadPages(0, 1);
    LogIn("theo.park", "Theo-reads7");
    LogIn("mila.park", "Mila-reads4");
    RunFrames();
    EXPECT_EQ(getPages(), pages);
}

// Saturday morning in Tokyo is Friday evening in New York.
TEST_F(FiguresTest, AFlightMovesNoNumbersToAnotherDay) {
    // The zone must be set before the time is parsed, because the text names no zone and is read
    // as local time.
    const auto setPlace = [](const char* zone, const char* time) {
        setenv("TZ", zone, true);
        tzset();
        Clock::SetDate(*DateTime::Parse(time));
    };
    setPlace("Asia/Tokyo", "2026-03-07T08:00:00");
    Start();
    LogIn("mila.park", "Mila-reads4");
    // 23:00 UTC on 6 March is 08:00 on the 7th in Tokyo, and 900 s is more than the goal of 600 s.
    SetRules(R"([{"call": "GET mobile/users/me", "body": {"id": 11, "type": "child", "readTimeGoal": 600,
        "statistics": {"date": "2026-03-06T23:00:00Z", "todayReadTime": 900, "currentStreak": 7}}}])");
    tables->mUserTable.RefreshTable({}, true);
    RunFrames();

    // Sunday the 8th follows the Tokyo day, so the streak of 7 stands. Moved to New York time, the
    // numbers would be of Friday the 6th, and the missing Saturday would end it.
    setPlace("America/New_York", "2026-03-08T18:00:00");
    EXPECT_EQ(tables->mStatisticsProvider.GetCurrentStreak(mila), 7);
    Restart();
    Device::Get().hasNetwork = false;
    tables->Initialize();
    EXPECT_EQ(tables->mStatisticsProvider.GetCurrentStreak(mila), 7) << "after a restart";
    unsetenv("TZ");
    tzset();
    Clock::UseSystemDate();
}

// Set elsewhere, also while somebody else is signed in here.
class NewGoalTest : public FiguresTest, public testing::WithParamInterface<bool> {};

TEST_P(NewGoalTest, MeasuresNoEarlierDay) {
    Start();
    LogIn("mila.park", "Mila-reads4");
    // The reading is never accepted, so yesterday has to be judged here and not by the server.
    SetRules(R"([{"call": "POST mobile/child/11/readBook", "status": 503, "times": -1}])");
    Read();
    Follow();
    const std::set<std::string> after{"10 of 20 minutes, 2 days, 40 coins, a badge"};
    EXPECT_EQ(Follow(), after);

    Clock::SetDate(Clock::GetNow().AddDays(1));
    // Goes straight to the service, so the tables learn of the new goal only with the next
    // refresh. Measured by 1200 s, yesterday's 600 s would miss the goal and the two days would be
    // lost.
    ReadingHistoryEndpoint::SetDailyGoal(tables->mUserTable.GetUser(mila), 1200, {}, {});
    Follow();
    if (GetParam()) {
        LogIn("theo.park", "Theo-reads7");
        LogIn("mila.park", "Mila-reads4");
    }
    // Each pass ends with a restart, so the second one checks what was stored by the first.
    for (const char* when : {"today", "after a restart"}) {
        tables->mUserTable.RefreshTable({}, true);
        Follow();
        EXPECT_EQ(GetFigures(), "0 of 20 minutes, 2 days, 40 coins, a badge") << when;
        Restart();
        tables->Initialize();
    }
    Clock::UseSystemDate();
}

INSTANTIATE_TEST_SUITE_P(AfterAnotherUser, NewGoalTest, testing::Bool());

constexpr Trouble troubles[] = {
    {"None", "[]"},
    {"ItIsRefused", R"([{"call": "POST mobile/child/11/readBook", "status": 503, "times": -1}])"},
    {"ItIsTakenAndNobodyHearsOfIt", R"([{"call": "POST mobile/child/11/readBook", "cut": 5, "times": -1}])"},
    {"ItsAnswerIsSlow", R"([{"call": "POST mobile/child/11/readBook", "wait": 0.5}])"},
    {"TheAccountCantBeFetched", R"([{"call": "GET mobile/users/me", "status": 503, "times": -1}])"},
    {"TheAccountsAnswerIsOlder",
     R"([{"call": "GET mobile/users/me", "after": "POST mobile/child/11/readBook"}])"},
    {"ItsBooksCantBeFetched", R"([{"call": "GET mobile/child/*", "status": 503, "times": -1}])"},
};
INSTANTIATE_TEST_SUITE_P(When, FiguresInTroubleTest, testing::ValuesIn(troubles),
                         [](const auto& info) { return std::string(info.param.what); });

}  // namespace
