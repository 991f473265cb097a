/*
 * Downloads books and soundtracks from two loopback servers and checks the files, the messages and
 * the requests. A book goes from Download through LrrHandler to Serve, which notes path and token
 * and answers according to words in the request; the callbacks then add a line to `heard`. Results
 * arrive while frames run, so the tests alternate between asking and RunUntil. Serve and the test
 * share `mAsked` under a mutex.
 */
#include <gtest/gtest.h>

#include <mutex>

#include "api/engine/AccountHandler.h"
#include "api/engine/ServiceSettings.h"
#include "api/side/RegionProvider.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "book_delivery/AudioEndpoint.h"
#include "book_delivery/LrrEndpoint.h"
#include "book_delivery/LrrHandler.h"
#include "engine/net/LoopbackServer.h"
#include "local_db/DatabaseTables.h"
#include "local_db/LrrPaths.h"
#include "net/HttpClient.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"

namespace {

using Lines = std::vector<std::string>;
using Region = RegionProvider::Region;

// The service and another host. They answer with the path that was asked for, unless that names a mishap.
class DownloadTest : public testing::Test {
protected:
    DownloadTest() {
        Files::Remove(Folders::GetData());
        ServiceSettings::Get().productionAddress = service.GetAddress("/");
        AccountHandler::SetTokens("secret", {});
        SetRegion(Region::International);
        SceneObject::Create("Downloads").Add<LrrHandler>();
    }
    // stallLimit is static, so a value lowered by one test would reach the next. Frames run until
    // the client is idle, and the scene goes only then, so requests still open can end while their
    // handler exists.
    ~DownloadTest() override {
        FileDownload::stallLimit = 60;
        RunUntil([] { return !HttpClient::IsBusy(); });
        Scene::Clear();
    }

    static void SetRegion(Region region) {
        RegionProvider::SaveData(region, "", {}, RegionProvider::Origin::MockSetting);
    }
    // Runs a frame before it first asks, so even a condition that already holds gets one.
    static void RunUntil(const std::function<bool()>& isOver) {
        do FrameLoop::RunFrame(0.01f);
        while (!isOver());
    }
    void RunUntilHeard(std::size_t count) {
        RunUntil([&] { return heard.size() >= count; });
    }

    ErrorMessage HearError(const std::string& name) {
        return [=, this](auto, Model::ErrorCode code) {
            heard.push_back(name + " " + std::to_string(int(code)));
        };
    }
    // A success adds the content of the file, which is the path that Serve sent back, and progress
    // must have reached 1 by then. A failure adds the id and the code, such as "missing 404".
    void Download(const std::string& id) {
        LrrHandler::DownloadAndSubscribe(
            id, "4", [=, this](float part) { progress[id] = part; },
            [=, this](const std::string& file) {
                EXPECT_EQ(progress[id], 1);
                heard.push_back(Files::Read(file).value_or("no file"));
            },
            HearError(id));
    }
    // Empties the list as well, so a call tells only of the requests since the call before.
    Lines TakeAsked() {
        std::lock_guard lock(mMutex);
        return std::exchange(mAsked, {});
    }

    Lines heard;
    std::map<std::string, float> progress;

private:
    void Serve(const std::string& request, LoopbackServer::Connection& client) {
        // Takes what stands between "GET " and " HTTP", so "GET /far HTTP/1.1" gives "/far".
        const std::string path = request.substr(4, request.find(" HTTP") - 4);
        const auto has = [&](const char* text) { return request.find(text) != request.npos; };
        {
            // Held just for the note. A request that stalls further down would otherwise block
            // TakeAsked and the notes of other requests.
            std::lock_guard lock(mMutex);
            // The mark tells the right token from a token header without a value. A request
            // without that header gets no mark.
            mAsked.push_back(path + (has("\ntoken: secret\r") ? " secret"
                                     : has("\ntoken:\r")      ? " empty"
                                                              : ""));
        }
        if (has("/missing")) return client.Answer("404 Not Found", "<html>");
        if (has("/partial")) return client.Answer("206 Partial Content", "half");
        if (has("/moved"))
            return client.Answer("302 Found", "", "Location: " + other.GetAddress("/far") + "\r\n");
        if (!has("/cut") && !has("/stalled")) return client.Answer("200 OK", path);
        // Eight bytes are announced and four sent, so progress stands at 0.5. A cut answer ends
        // here, while a stalled one waits for a further request and sends nothing more.
        client.Send("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf");
        if (has("/stalled")) client.ReadRequest();
    }

    std::mutex mMutex;
    Lines mAsked;

protected:
    // Declared after the mutex and the list that Serve uses, so the servers are built later and
    // destroyed earlier than these.
    LoopbackServer other{std::bind_front(&DownloadTest::Serve, this)};
    LoopbackServer service{std::bind_front(&DownloadTest::Serve, this)};
};

TEST_F(DownloadTest, BooksComeOneAfterTheOtherAndOnce) {
    Files::Write(Folders::GetData() + "/downloads/9999", "left by a run that was killed");
    // Book 1 is asked for twice, yet one request and one line in `heard` are expected for it.
    for (const char* id : {"1", "2", "1"}) Download(id);
    RunUntilHeard(1);
    // Book 2 is still waiting for its turn when book 1 is done. It counts as downloading, though
    // it has made no progress.
    EXPECT_EQ(progress["2"], 0);
    EXPECT_TRUE(LrrHandler::IsDownloading("2"));
    EXPECT_FALSE(LrrHandler::HasDownloaded("2", "4"));
    RunUntilHeard(2);
    EXPECT_EQ(heard, (Lines{"/mobile/books/1/download", "/mobile/books/2/download"}));
    EXPECT_EQ(TakeAsked(), (Lines{"/mobile/books/1/download secret", "/mobile/books/2/download secret"}));
    EXPECT_EQ(Files::List(LrrPaths::PathBase()), (Lines{"1_4_book.lrr", "2_4_book.lrr"}));
    // The file left in this folder at the start has to be gone too.
    EXPECT_EQ(Files::List(Folders::GetData() + "/downloads"), Lines());
}

TEST_F(DownloadTest, AFailureIsToldLeavesNoFileAndTheQueueGoesOn) {
    FileDownload::stallLimit = 1;
    // A folder under the name of the target makes it impossible to put the finished file there.
    Files::CreateFolder(LrrHandler::LrrFileName("unwritable", "4"));
    for (const char* id : {"../up", "missing", "partial", "cut", "stalled", "unwritable"}) Download(id);
    RunUntilHeard(6);
    // The id that climbs out of its folder gets 422, and the 404 of the server is passed on. The
    // partial and the cut answer, the stall and the failed write share 405.
    EXPECT_EQ(heard,
              (Lines{"../up 422", "missing 404", "partial 405", "cut 405", "stalled 405", "unwritable 405"}));
    EXPECT_EQ(Files::List(LrrPaths::PathBase()), Lines{"unwritable_4_book.lrr"});
    EXPECT_EQ(Files::List(Folders::GetData() + "/downloads"), Lines());
}

TEST_F(DownloadTest, AScreenThatWasLeftHearsOnlyOfFailures) {
    Download("1");
    Download("missing");
    // Nothing was started under this id, so neither callback may run.
    LrrHandler::Subscribe(
        "never asked for", "", {}, [&](auto) { heard.push_back("done"); }, HearError("error"));
    PresenterNavigator::EventFullScreenOpening();
    // The failing book is second in the queue, so book 1 is done once the failure is heard, and
    // the silence about it means something.
    RunUntilHeard(1);
    EXPECT_EQ(heard, Lines{"missing 404"});
    EXPECT_TRUE(LrrHandler::HasDownloaded("1", "4"));
}

TEST_F(DownloadTest, ADownloadAskedForAgainBeforeItWasCollectedIsSentAgain) {
    // Started without a subscriber, so nobody has taken the result when the same book is asked for
    // again. The second call must still hear an answer of its own.
    LrrEndpoint::StartDownloadLrr("1", "missing", "");
    RunUntil([] { return !LrrHandler::IsDownloading("1"); });
    Download("1");
    RunUntilHeard(1);
    EXPECT_EQ(heard, Lines{"/mobile/books/1/download"});
}

TEST_F(DownloadTest, TheAddressFollowsBookAndRegionAndTheTokenStaysWithTheService) {
    Files::Write(Folders::GetData() + "/TableV2Book.json", R"({"mElements": {"cn": {
        "1000007": {"id": 1000007, "isSample": true}, "x": {"id": "x", "isSample": true},
        "5": {"id": 5, "mediaUrl": ")" + other.GetAddress("/direct") +
                                                               R"("}}}})");
    DatabaseTables::Get().mBookTable.LoadFromDisk();
    RunUntil([] { return DatabaseTables::Get().mBookTable.GetById("5") != nullptr; });
    // Book 5 has a mediaUrl, which is used in the Chinese region but not in the international one,
    // and the token header then goes out empty. The sample 1000007 is asked for as 7, without its
    // 1,000,000, while the sample id x is no number and stays as it is. "/far" without a mark
    // shows that no token followed the redirect to the other host.
    const std::tuple<Region, const char*, Lines> cases[] = {
        {Region::International, "5", {"/mobile/books/5/download secret"}},
        {Region::Chinese, "5", {"/direct empty"}},
        {Region::Chinese, "1000007", {"/mobile/books/7/download secret"}},
        {Region::Chinese, "x", {"/mobile/books/x/download secret"}},
        {Region::International, "moved", {"/mobile/books/moved/download secret", "/far"}}};
    // Book 5 comes twice in a row and is requested both times, so the file stored by the first
    // case does not spare the second request.
    for (const auto& [region, id, asked] : cases) {
        SetRegion(region);
        Download(id);
        RunUntilHeard(heard.size() + 1);
        EXPECT_EQ(TakeAsked(), asked);
    }
}

TEST_F(DownloadTest, OneSoundtrackAtATime) {
    // Progress reaches 1 after a failure too, and GetResult then tells which it was. The file is
    // read inside the callback, because the downloads folder is expected to be empty at the end.
    const auto collect = [&] {
        RunUntil([] { return AudioEndpoint::GetProgress() == 1; });
        AudioEndpoint::GetResult(
            [&](const DownloadResult& result) { heard.push_back(*Files::Read(result.file)); },
            HearError("error"));
    };
    AudioEndpoint::StartDownloadAudio(other.GetAddress("/stalled"));
    RunUntil([] { return AudioEndpoint::GetProgress() == 0.5f; });
    // Takes the place of the soundtrack that hangs at half, which must not be heard of again.
    AudioEndpoint::StartDownloadAudio(other.GetAddress("/song"));
    collect();
    // An address that names a local file has to end in an error, not in its content.
    AudioEndpoint::StartDownloadAudio("file:///etc/passwd");
    collect();
    AudioEndpoint::StartDownloadAudio(other.GetAddress("/stalled"));
    EXPECT_TRUE(AudioEndpoint::IsDownloading());
    AudioEndpoint::StopDownload();
    // After a stop GetResult must call neither callback, so three rounds of collecting leave two
    // lines.
    collect();
    EXPECT_EQ(heard, (Lines{"/song", "error 405"}));
    EXPECT_EQ(Files::List(Folders::GetData() + "/downloads"), Lines());
}

}  // namespace
