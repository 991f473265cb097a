/*
 * Checks how books, series, playlists, deadlines and readings turn into what the shelves show.
 * Tests put data in through Serve or the table of readings, then look at single tiles, at a
 * shelf's query or at the caches for series and playlists. The caches are worked out by Update, so
 * it has to follow each change that a test wants to see there. Their state is static and lasts
 * beyond a single test.
 */
#include "base/Clock.h"
#include "collections/aggregates/BookPlaylistsCache.h"
#include "collections/aggregates/BookSeriesCache.h"
#include "collections/tiles/LevelColors.h"
#include "collections/tiles/SuccessRate.h"
#include "collections/tiles/Tiles.h"
#include "data_model/providers/IBookUserDataTable.h"
#include "device/Device.h"
#include "local_db/DatabaseTables.h"
#include "local_db/LocalData.h"
#include "session/Deadline.h"
#include "session/Users.h"
#include "shelves/ShelvesTest.h"

using CoverSize = Model::Book::CoverSize;
using Collections = ShelvesTest;

// Without a connection, and for half of the narration's time.
static void ReadEverySecondPage(const std::string& childId, const std::string& bookId, int firstPage) {
    // The book must be in the library, as its length and pages are read without a check.
    const auto book = LocalData::bookTable().GetById(bookId);
    const auto reading = std::make_shared<Model::BookReadingData>();
    reading->bookId = bookId;
    reading->userId = childId;
    // Two sittings, one from page 0 and one from page 1, make up the full time and all pages; one
    // alone has half of both.
    reading->duration = book->GetNarrationTime() / 2;
    for (int page = firstPage; page < book->numberOfPages; page += 2) reading->pagesVisited.push_back(page);
    DatabaseTables::Get().mBookReadingDataTable.SendData(reading, false);
}

TEST_F(Collections, ATileKeepsItsShapeWhileThereIsAPictureForIt) {
    const auto book = ReadBook(
        R"({"id": 1, "coverTallUrls": {"url": "t", "versions": {"optimal": "-o"}, "extension": "png"}})");
    book->customSize = CoverSize::Tall;
    // The same tall cover gets a height that depends on the screen. Its address is put together
    // from url, version and extension: t, -o and .png.
    for (const auto& [screen, height] : {std::pair(Vec2{2400, 1080}, 613.5f), {{2048, 1536}, 488.5f}}) {
        Device::Get().screenSize = screen;
        const auto tile = Query::ConvertBookToShelfBook(book);
        EXPECT_EQ(tile->customCoverHeight, height);
        EXPECT_EQ(tile->coverImage.url, "t-o.png");
    }

    // The book has no short picture. The conversion corrects the size in the book it is given, so
    // the tile itself is not needed here.
    book->customSize = CoverSize::Short;
    Query::ConvertBookToShelfBook(book);
    EXPECT_NE(book->customSize, CoverSize::Short);

    // A square tile has a fixed height, and the tall picture does not stand in for a missing
    // square one. The book has no title or date either, so the joined text is empty.
    const auto square = Query::ConvertBookToShelfBook(book, true);
    EXPECT_EQ(square->customCoverHeight, 400);
    EXPECT_EQ(square->coverImage.url + square->title + square->publishedDate, "");
}

TEST_F(Collections, OnlyTheChildSeesItsSignsAndOnlyAChildHasASuccessRate) {
    LogInFamily(theo);
    const auto shelf = Run("ShelfAll");
    EXPECT_TRUE(GetTile(*shelf, "11").hasReadSign && GetTile(*shelf, "11").favourite);
    EXPECT_TRUE(GetTile(*shelf, "12").inProgress && GetTile(*shelf, "12").hasAssignedSign);
    EXPECT_TRUE(GetTile(*shelf, "18").hasAssignedSign && GetTile(*shelf, "18").hasNewSign);
    EXPECT_FALSE(GetTile(*shelf, "18").inProgress || GetTile(*shelf, "12").hasReadSign);

    ScreenModel::ShelfBook tile;
    const auto game = LocalData::bookTable().GetById("17");
    Query::SetupShelfBookSuccessRate(tile, *game, Users::GetActive());
    EXPECT_EQ(tile.successRate, "100");
    EXPECT_TRUE(tile.showSuccessAsStar && !tile.showSuccessAsBlue);

    SwitchUser(robin);
    // The tile still carries Theo's result, so the call has to clear the old marks and not just
    // add none.
    Query::SetupShelfBookSuccessRate(tile, *game, Users::GetActive());
    EXPECT_FALSE(tile.hasSuccessRate || tile.showSuccessAsRed || tile.showSuccessAsStar);
    EXPECT_FALSE(GetTile(*Run("ShelfAll"), "11").hasReadSign);
}

TEST_F(Collections, DaysThatHaveBegunCount) {
    // Part of a day counts as a whole one: 4.2 gives 5, -0.3 gives 0 and -1.2 gives -1. The bounds
    // belong to the more urgent side: exactly 4 days are near, exactly 1 is late.
    const std::tuple<double, const char*, const char*> cases[] = {
        {4.2, "5d", "distant"}, {4, "4d", "near"},    {1.5, "2d", "near"},
        {1, "1d", "late"},      {-0.3, "0d", "late"}, {-1.2, "-1d", "late"}};
    for (const auto& [days, text, urgency] : cases) {
        const Deadline deadline(Clock::GetNow().AddSeconds(days * 86400));
        EXPECT_EQ(deadline.GetDaysText(), text);
        EXPECT_STREQ(deadline.IsDistant() ? "distant" : deadline.IsNear() ? "near" : "late", urgency) << days;
    }
}

TEST_F(Collections, ADeadlineIsWrittenInTheReadersLanguage) {
    SetTime("2026-09-02T10:00:00");
    const Deadline deadline(DateTime::FromDate(2026, 9, 5));
    EXPECT_EQ(deadline.GetDaysText() + " " + deadline.GetDateText(), "3d Sep. 05.");
    // The language is looked up when the text is asked for, so the same deadline changes without
    // being made again.
    LocalData::settingsDatabase().Settings().language = Translations::Lang::cn;
    EXPECT_EQ(deadline.GetDaysText() + " " + deadline.GetDateText(), "3天 9月5日");
}

TEST_F(Collections, SittingsWithoutAConnectionAddUp) {
    LogInFamily(theo);
    ReadEverySecondPage(theo, "18", 0);
    // Mila reads just the pages that Theo left out. Were sittings added up across children, the
    // book would now be finished for him.
    ReadEverySecondPage(mila, "18", 1);
    EXPECT_TRUE(GetTile(*Run("ShelfContinue"), "18").inProgress);
    ReadEverySecondPage(theo, "18", 1);
    EXPECT_TRUE(GetTile(*Run("ShelfAll"), "18").hasReadSign);
}

TEST_F(Collections, TheRingCountsAReadingOnceAndOnlyOnItsDay) {
    LogInFamily(theo);
    const IStatisticsProvider& statistics = LocalData::statisticsProvider();
    const float goal = statistics.GetStreakTime(Users::GetActiveChild().get());
    const float expected = statistics.TodayGoalProgress(theo) + 30 / goal;
    // Below a full ring, counting the 30 seconds twice would give a different number.
    ASSERT_LT(expected, 1);
    // Fresh statistics are refused, so the reading has to be counted from what the program itself
    // holds.
    SetRules(R"([{"call": "GET mobile/users/me", "status": 429, "times": -1}])");
    const auto reading = std::make_shared<Model::BookReadingData>();
    reading->bookId = "11";
    reading->userId = theo;
    reading->startedAt = Clock::GetNow().AddSeconds(-60);
    reading->duration = 30;
    reading->pagesVisited = {0};
    auto& queue = DatabaseTables::Get().mBookReadingDataTable;
    queue.SendData(reading);
    EXPECT_FLOAT_EQ(statistics.TodayGoalProgress(theo), expected) << "under way";
    RunFrames();
    // The reading has left the queue but is still listed as not sent. It must count once in this
    // state too, neither dropped nor added again.
    ASSERT_TRUE(queue.GetQueued().empty() && !queue.GetNotSent().empty());
    EXPECT_FLOAT_EQ(statistics.TodayGoalProgress(theo), expected) << "taken";
    // A new day empties the ring, although nothing was fetched in between.
    SetTime("2026-03-11T07:00:00");
    EXPECT_EQ(statistics.TodayGoalProgress(theo), 0);
}

TEST_F(Collections, LevelColoursComeFromTheConfiguration) {
    // Each pair of hex digits is divided by 255: D2 is 210, or about 0.82.
    EXPECT_EQ(Query::GetLevelColorsFromConfig()["9"], (Color{0xD2 / 255.0f, 0xE5 / 255.0f, 0xA4 / 255.0f}));
    // A text that is empty, lacks the #, begins with a space or has five digits gives the colour
    // passed as second argument.
    for (const char* wrong : {"", "sky", " #FFE592", "#FFE59"})
        EXPECT_EQ(Query::GetColorFromHexString(wrong, {0, 0, 0}), (Color{0, 0, 0})) << wrong;
}

TEST_F(Collections, ASeriesAddsUpTheBooksThatExist) {
    // Book 999 does not exist: the first series leaves it out and keeps the order of the rest, and
    // the third, with no other book, is not kept at all. The first two hold the same books in
    // reverse, which shows that the last one decides on the sign.
    Serve(DatabaseTables::Get().mBookSeriesTable, "bookSeries",
          R"([{"id": 1, "books": [14, 999, 11]}, {"id": 2, "books": [11, 14]}, {"id": 3, "books": [999]}])");
    BookSeriesCache::Update();
    const auto series = BookSeriesCache::Find("1");
    ASSERT_TRUE(series);
    EXPECT_EQ(series->books, (Lines{"14", "11"}));
    EXPECT_EQ(series->levels, (Lines{"801", "802", "803"}));
    EXPECT_EQ(series->publishedAt, LocalData::bookTable().GetById("14")->publishedAt);
    EXPECT_FALSE(series->hasNewSign);  // the last book decides
    EXPECT_TRUE(BookSeriesCache::Find("2")->hasNewSign);
    EXPECT_FALSE(BookSeriesCache::Find("3"));
}

TEST_F(Collections, AFinishedPlaylistIsClaimedOnceUntilAnotherBookEnds) {
    LogInFamily(theo);
    Serve(DatabaseTables::Get().mBookPlaylistsTable, "bookPlaylists",
          R"([{"id": 41, "books": [11, 19]}, {"id": 42, "books": [11, 12]}, {"id": 44, "books": [11]}])");
    // Forgets earlier calls first, so the result holds only what this update sent.
    const auto update = [&] {
        TakeWhole();
        BookPlaylistsCache::Update();
        return TakeSent();
    };
    SetRules(
        R"([{"call": "POST mobile/child/12/playlistBadgeClaim", "times": -1, "body": "{\"result\": null}"}])");
    const Lines claim{
        R"(POST /api/mobile/child/12/playlistBadgeClaim {"playlists":[{"id":"41","bookIds":["11","19"]}]})"};

    // Static, so a check made by an earlier test could otherwise hold back the first claim.
    BookPlaylistsCache::LastCheckedForUser.reset();
    // Playlist 42 is not claimed because Theo is still in the middle of book 12.
    EXPECT_EQ(update(), claim);
    EXPECT_EQ(update(), Lines());
    // Setting the flag makes the next update claim again what is finished; without it the update
    // before sent nothing.
    BookPlaylistsCache::checkForNewClaims = true;
    EXPECT_EQ(update(), claim);
    Serve(DatabaseTables::Get().mBookPlaylistsTable, "bookPlaylists",
          R"([{"id": 41, "books": [11, 19]}, {"id": 42, "books": [11, 14]}, {"id": 43, "books": [11]}])");
    SetRules(
        R"([{"call": "POST mobile/child/12/playlistBadgeClaim", "times": -1, "body": "{\"result\": null}"}])");
    // The new list brings 43, whose only book is read. 41 was claimed before and is not sent
    // again.
    EXPECT_EQ(
        update(),
        Lines{
            R"(POST /api/mobile/child/12/playlistBadgeClaim {"playlists":[{"id":"43","bookIds":["11"]}]})"});

    // Theo has no record of book 14 yet, so only the two sittings that follow can finish it and
    // with it playlist 42.
    ASSERT_FALSE(LocalData::bookUserDataTable().GetAciveUserDataByBookId("14"));
    for (int page : {0, 1}) ReadEverySecondPage(theo, "14", page);
    BookPlaylistsCache::checkForNewClaims = true;
    // Other finished playlists may be in the same claim, so only the part for 42 is looked for.
    EXPECT_NE(update().at(0).find(R"({"id":"42","bookIds":["11","14"]})"), std::string::npos);
    EXPECT_TRUE(BookPlaylistsCache::Find("42")->assigned);
    EXPECT_FALSE(BookPlaylistsCache::Find("44"));  // not on the country's list
}
