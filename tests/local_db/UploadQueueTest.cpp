/*
 * Follows readings and game results from the moment they are done until the server's own data
 * counts them: queued without a network, kept across restarts, sent with the right account and
 * shown meanwhile. The fixture signs in and drops the requests of that sign-in. A test then makes
 * records, switches the network or the service's rules, runs frames, and compares the outcome with
 * what it expects. TakeUploads takes the requests out, so a second call sees just those that came
 * after the first.
 */
#include <thread>

#include "base/Files.h"
#include "base/Folders.h"
#include "base/SavedFiles.h"
#include "data_model/results/GameResultKinds.h"
#include "device/Device.h"
#include "local_db/DatabaseTest.h"
#include "net/HttpClient.h"
#include "scene/FrameLoop.h"

namespace {

class UploadQueueTest : public DatabaseTest {
protected:
    UploadQueueTest() {
        Start();
        LogIn();
        TakeWhole();
    }

    static std::shared_ptr<Model::BookReadingData> MakeReading(const std::string& user,
                                                               const std::string& book,
                                                               std::vector<int> pages = {0, 1}) {
        auto reading = std::make_shared<Model::BookReadingData>();
        reading->userId = user;
        reading->bookId = book;
        reading->startedAt = DateTime::FromDate(2026, 12, 24, 10);
        reading->duration = 60;
        reading->pagesVisited = std::move(pages);
        return reading;
    }

    void Read(const std::string& user, const std::string& book, std::vector<int> pages = {0, 1}) {
        tables->mBookReadingDataTable.SendData(MakeReading(user, book, std::move(pages)));
    }

    void Play(const std::string& book) {
        auto quiz = std::make_shared<Model::CorrectAndWrongResult>();
        quiz->userId = quiz->readerId = "12";
        quiz->bookId = book;
        quiz->gameTypeId = Model::GamePlayResult::Quiz;
        tables->mGamePlayResultSenderTable.SendData(quiz);
    }

    // Runs frames for as long as requests are open and stops at the first one in which the game is
    // in neither list, which fails the check after the loop. At the end the result table must have
    // the game and the queue must have let it go.
    void ExpectGameShownUntilCounted(const std::string& book) {
        const auto isOfBook = [&](const auto& result) { return result->bookId == book; };
        const auto isShown = [&] {
            return std::ranges::any_of(tables->mGamePlayResultTable.GetAll(), isOfBook) ||
                   std::ranges::any_of(tables->mGamePlayResultSenderTable.GetNotSent(), isOfBook);
        };
        while (HttpClient::IsBusy() && isShown()) RunFrame();
        EXPECT_TRUE(isShown());
        RunFrames();
        EXPECT_TRUE(std::ranges::any_of(tables->mGamePlayResultTable.GetAll(), isOfBook));
        EXPECT_TRUE(tables->mGamePlayResultSenderTable.GetNotSent().empty());
    }

    // The sleep gives the service real time to answer, as the 0.01 seconds of the frame are just a
    // number passed in.
    static void RunFrame() {
        FrameLoop::RunFrame(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    // Who sent what: "12 readBook 11,11".
    Lines TakeUploads() {
        Lines uploads;
        for (const Sent& sent : TakeWhole()) {
            if (sent.method != "POST" || sent.target.find("/child/") == std::string::npos) continue;
            // Cuts "/api/mobile/child/12/readBook" down to "12/readBook", and the next line turns
            // the slash into a blank. The status isn't looked at, so refused uploads are listed
            // too.
            std::string upload = sent.target.substr(sent.target.find("/child/") + 7);
            upload[upload.find('/')] = ' ';
            const std::string body = WithoutBlanks(sent.body);
            constexpr std::string_view mark = R"("bookId":")";
            for (auto at = body.find(mark); at != std::string::npos; at = body.find(mark, at + 1)) {
                upload +=
                    " " + body.substr(at + mark.size(), body.find('"', at + mark.size()) - at - mark.size());
            }
            uploads.push_back(upload);
        }
        // Sorted, so that the tests don't depend on the order in which the requests arrive.
        return Sort(uploads);
    }
};

TEST_F(UploadQueueTest, KeepsWhatWasDoneWithoutAConnection) {
    Device::Get().hasNetwork = false;
    Read("11", "1");
    Read("12", "2");
    Read("12", "3");
    // Without pages it doesn't count as a reading: three of the four are expected after the
    // restart.
    Read("12", "no pages", {});
    auto quiz = std::make_shared<Model::CorrectAndWrongResult>();
    quiz->userId = quiz->readerId = "12";
    quiz->bookId = "4";
    quiz->gameTypeId = Model::GamePlayResult::Quiz;
    quiz->numberOfElements = 5;
    tables->mGamePlayResultSenderTable.SendData(quiz);
    // One frame has to be enough to get both queues to disk, as the test doesn't wait for the
    // writing before the restart.
    FrameLoop::RunFrame(0.01f);

    // The program ends here, without being told.
    Restart();
    Start();
    EXPECT_EQ(tables->mBookReadingDataTable.GetNotSent().size(), 3u);
    const auto stored = tables->mGamePlayResultSenderTable.GetNotSent();
    ASSERT_EQ(stored.size(), 1u);
    // The cast to a reference throws if the stored result comes back as another type.
    EXPECT_EQ(dynamic_cast<const Model::CorrectAndWrongResult&>(*stored[0]).numberOfElements, 5);

    Device::Get().hasNetwork = true;
    tables->mUserTable.ForceRefresh();
    RunFrames();
    EXPECT_EQ(TakeUploads(), (Lines{"11 readBook 1", "12 gamePlayResult 4", "12 readBook 2 3"}));
    tables->FrequentItemQuery();
    RunFrames();
    EXPECT_EQ(TakeUploads(), Lines());
}

TEST_F(UploadQueueTest, KeepsWhatIsUnfinishedWhenTheProgramEnds) {
    Device::Get().hasNetwork = false;
    auto& queue = tables->mBookReadingDataTable;
    const auto getQueuedAfterEnd = [&] {
        SavedFiles::Finish();
        Restart();
        Start();
        Lines books;
        for (const auto& reading : tables->mBookReadingDataTable.GetQueue())
            books.push_back(reading->GetBookId() + " " + std::to_string(reading->pagesVisited.size()));
        return books;
    };
    // Kept for the next start but not queued now. The second call replaces the first, so "1 2"
    // comes back, which is book 1 with two pages, and not two readings.
    queue.KeepUnfinished(MakeReading("12", "1", {0}));
    queue.KeepUnfinished(MakeReading("12", "1", {0, 1}));
    EXPECT_TRUE(queue.GetQueue().empty());
    EXPECT_EQ(getQueuedAfterEnd(), Lines{"1 2"});
    EXPECT_EQ(getQueuedAfterEnd(), Lines{"1 2"});

    tables->mBookReadingDataTable.KeepUnfinished(MakeReading("12", "2", {0}));
    // The finished reading takes the place of the unfinished one of this book: "2 3" comes back
    // and no "2 1".
    Read("12", "2", {0, 1, 2});
    FrameLoop::RunFrame(0.01f);
    EXPECT_EQ(getQueuedAfterEnd(), (Lines{"1 2", "2 3"}));
}

TEST_F(UploadQueueTest, IsSilentWithoutAConnectionAndSendsWhenItIsBack) {
    Device::Get().hasNetwork = false;
    log.clear();
    Read("12", "1");
    for (int minute = 0; minute < 3; ++minute) {
        tables->FrequentItemQuery();
        tables->RefreshItemQuery();
        RunFrames();
    }
    // The spelling has to match the log's own message, or the search finds nothing whatever
    // happens.
    EXPECT_EQ(log.find("recived an error"), std::string::npos) << log;

    Device::Get().hasNetwork = true;
    EXPECT_TRUE(APIRequestHandler::IsOnline());
    // No query is made here: the frames alone have to find out that the network is back.
    RunFrames();
    EXPECT_EQ(TakeUploads(), Lines{"12 readBook 1"});
}

TEST_F(UploadQueueTest, KeepsWhatWasDoneWhileTheDiskWasFull) {
    const std::string files[] = {"SendTableBookReadingData.json", "SendTableCompTest.json"};
    const auto getDraft = [](const std::string& file) { return Folders::GetData() + "/" + file + ".new"; };
    Device::Get().hasNetwork = false;
    // A folder that isn't empty can neither be opened for writing nor simply removed, so saving
    // under the draft's name fails until it is gone.
    for (const std::string& file : files) Files::CreateFolder(getDraft(file) + "/in-the-way");
    Read("12", "done in time");
    Model::CompTest test;
    test.id = "done in time";
    test.userId = "12";
    tables->mTakenTests.Add(test);
    FrameLoop::RunFrame(0.01f);

    for (const std::string& file : files) Files::Remove(getDraft(file));
    SavedFiles::Finish();
    for (const std::string& file : files) EXPECT_NE(ReadFile(file).find("done in time"), std::string::npos);
}

TEST_F(UploadQueueTest, WaitsForTheAccountOfTheChild) {
    Device::Get().hasNetwork = false;
    Read("12", "1");
    Device::Get().hasNetwork = true;
    tables->mUserTable.LogOut();
    LogIn("mila.park", "Mila-reads4");
    tables->FrequentItemQuery();
    RunFrames();
    // The account that is signed in now isn't that of child 12, so the reading stays in the queue
    // instead of being sent or dropped.
    EXPECT_EQ(TakeUploads(), Lines());
    LogIn("theo.park", "Theo-reads7");
    tables->FrequentItemQuery();
    RunFrames();
    EXPECT_EQ(TakeUploads(), Lines{"12 readBook 1"});
}

TEST_F(UploadQueueTest, SendsAReadingAgainOnlyWhenItHasFailed) {
    SetRules(R"([{"call": "POST mobile/child/12/readBook", "status": 400}])");
    Read("12", "1");
    // The query comes while the first upload may still be on its way, and must not send the
    // reading twice.
    tables->FrequentItemQuery();
    RunFrames();
    EXPECT_EQ(TakeUploads(), Lines{"12 readBook 1"});
    tables->FrequentItemQuery();
    RunFrames();
    EXPECT_EQ(TakeUploads(), Lines{"12 readBook 1"});
}

// The list that is on its way was written before the game arrived, and the next one comes after those of the
// siblings.
TEST_F(UploadQueueTest, ShowsAGameAlsoWhileItIsSent) {
    SetRules(R"([{"call": "GET mobile/child/12/gamePlayResults",
                  "after": "POST mobile/child/12/gamePlayResult"},
                 {"call": "GET mobile/child/12/gamePlayResults", "wait": 0.2}])");
    tables->mGamePlayResultTable.ForceRefresh();
    for (int i = 0; i < 20; ++i) RunFrame();

    Play("4");
    ExpectGameShownUntilCounted("4");
}

// The list with the first game is on its way when the second one arrives.
TEST_F(UploadQueueTest, ShowsAGameThatSoonFollowsAnother) {
    SetRules(R"([{"call": "GET mobile/child/12/gamePlayResults", "wait": 0.2, "times": 2}])");
    Play("4");
    while (!tables->mGamePlayResultSenderTable.GetQueue().empty()) RunFrame();
    // About 20 ms of the 200 for which the list is held back, so it is still on its way when the
    // next game comes.
    for (int i = 0; i < 20; ++i) RunFrame();
    Play("5");
    ExpectGameShownUntilCounted("5");
}

TEST_F(UploadQueueTest, CountsWhatTheServersDataLacks) {
    // The uploads succeed, but the account's data can't be refreshed, so both readings still count
    // as not sent.
    SetRules(R"([{"call": "GET mobile/users/me", "status": 429, "times": -1}])");
    Read("12", "1");
    Read("12", "1");
    RunFrames();
    EXPECT_EQ(TakeUploads(), (Lines{"12 readBook 1", "12 readBook 1"}));
    EXPECT_EQ(tables->mBookReadingDataTable.GetNotSent().size(), 2u);
    const auto& log = tables->mBookReadingDataCollector;
    EXPECT_EQ(log.GetData().size(), 2u);
    // Two readings of 60 seconds make 120, also when there is a record of the book that holds no
    // time.
    EXPECT_EQ(log.MergeBookUserData("1", "12", 0, nullptr)->timeSpent, 120);
    const auto onlyHearted = std::make_shared<Model::BookUserData>();
    EXPECT_EQ(log.MergeBookUserData("1", "12", 0, onlyHearted)->timeSpent, 120);
    // Data as new as the last upload has both readings in it, so there is nothing left to add.
    const auto last = log.GetDatas("1", "12", 0).back()->sentAt.value();
    EXPECT_EQ(log.MergeBookUserData("1", "12", last, nullptr), nullptr);

    // The server's data has caught up.
    SetRules("[]");
    tables->mUserTable.ForceRefresh();
    RunFrames();
    EXPECT_TRUE(tables->mBookReadingDataTable.GetNotSent().empty());
    tables->SaveToDiskDynamic();
    EXPECT_TRUE(log.GetData().empty());
}

}  // namespace
