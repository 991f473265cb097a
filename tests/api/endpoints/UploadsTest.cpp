/*
 * Checks what a reading child sends: readings, game results, badge claims and recordings. A test
 * builds the records, passes them to an endpoint with the child's id, runs frames, and compares
 * the whole body that was sent. Readings and games are put in order of time on the way, so the
 * expected text doesn't follow the order in which the records were given.
 */
#include "api/ServiceTest.h"
#include "api/endpoints/EndpointProvider.h"
#include "api/endpoints/uploads/ClaimPlaylistBadgeEndpoint.h"
#include "api/endpoints/uploads/MediaUploadEndpoint.h"
#include "base/Json.h"
#include "data_model/results/GameResultKinds.h"

namespace {

using namespace EndpointProvider;

class UploadsTest : public ServiceTest {
protected:
    // Each test starts signed in as the child whose id, "12", is passed to the endpoints below.
    UploadsTest() { SignIn("theo.park", "Theo-reads7"); }

    // A fixed day in UTC, so that At(16) gives "2026-12-24T16:00:00Z" in every time zone.
    static DateTime At(int hour) { return DateTime::FromDate(2026, 12, 24, hour, 0, 0, DateTime::Zone::Utc); }

    // Only the hour and the pages differ between readings: the hour decides their order, and the
    // pages whether they are sent.
    static std::shared_ptr<Model::BookReadingData> Reading(int hour, std::vector<int> pages) {
        auto reading = std::make_shared<Model::BookReadingData>();
        reading->id = "639021";
        reading->userId = "12";
        reading->bookId = "11";
        reading->startedAt = At(hour);
        reading->duration = 60.5f;
        reading->pagesVisited = std::move(pages);
        return reading;
    }
};

TEST_F(UploadsTest, SendsValidReadingsByTheirTime) {
    std::int64_t time = 0;
    // Given as 18, 17 and 16 o'clock, sent as 16 and 18. The one of 17 o'clock has no pages, so it
    // is dropped and the upload goes on without it.
    ReadBookEndpoint().SendData([&](std::int64_t sentAt) { time = sentAt; }, Fail(),
                                {Reading(18, {0, 1}), Reading(17, {}), Reading(16, {2})}, "12");
    RunFrames();
    EXPECT_GT(time, 0);
    EXPECT_EQ(
        TakeSent(),
        Lines{R"(POST /api/mobile/child/12/readBook {"results":[{"bookId":"11",)"
              R"("startedAt":"2026-12-24T16:00:00Z","duration":60.5,"pagesVisited":[2],"lastPageVisited":0},)"
              R"({"bookId":"11","startedAt":"2026-12-24T18:00:00Z","duration":60.5,"pagesVisited":[0,1],)"
              R"("lastPageVisited":0}]})"});

    // An answer that holds no time still counts as sent, and the callback gets 0. `time` was above
    // 0 before, so the 0 can only come from this second call.
    SetRules(R"([{"call": "POST mobile/child/12/readBook", "body": "[]"}])");
    ReadBookEndpoint().SendData([&](std::int64_t sentAt) { time = sentAt; }, Fail(), {Reading(18, {0})},
                                "12");
    RunFrames();
    EXPECT_EQ(time, 0);
}

TEST_F(UploadsTest, SendsGamesAndFetchesThemAsTheirKind) {
    auto quiz = std::make_shared<Model::CorrectAndWrongResult>();
    quiz->beginsAt = At(18);
    quiz->gameTypeId = "quiz";
    quiz->readerId = quiz->userId = "12";
    quiz->bookId = "11";
    quiz->numberOfElements = 5;
    // More correct attempts than the five elements allow. The number is lowered to 5 in the body,
    // and also in this very object, as the check after sending shows.
    quiz->numberOfCorrectAttempts = 7;
    // The earlier of the two games, though it is passed second, so it stands first in the body. It
    // has no book, and bookId is left out there.
    auto recording = std::make_shared<Model::VoiceRecordingResult>();
    recording->beginsAt = At(17);
    recording->gameTypeId = "audio";
    recording->readerId = "12";
    recording->audio = "recordings/5";
    GamePlayResultEndpointSend().SendData([this](std::int64_t) { heard.push_back("sent"); }, Fail(),
                                          {quiz, recording}, "12");
    RunFrames();
    EXPECT_EQ(quiz->numberOfCorrectAttempts, 5);
    EXPECT_EQ(TakeSent(),
              Lines{R"(POST /api/mobile/child/12/gamePlayResult {"results":[)"
                    R"({"beginsAt":"2026-12-24T17:00:00Z","duration":0,"gameTypeId":"audio","readerId":"12",)"
                    R"("pageNumber":0,"status":false,"numberOfAttempts":0,"audio":"recordings/5"},)"
                    R"({"bookId":"11","beginsAt":"2026-12-24T18:00:00Z","duration":0,"gameTypeId":"quiz",)"
                    R"("readerId":"12","pageNumber":0,"status":false,"numberOfElements":5,)"
                    R"("numberOfCorrectAttempts":5,"numberOfWrongAttempts":0}]})"});

    // Reads back what was just sent. The list holds base records, and dynamic_cast gives null
    // unless each one was built as its own kind.
    GamePlayResultEndpointGet().GetItems(
        [this](const Records<Model::GamePlayResult>& results, const std::string&) {
            ASSERT_EQ(results.size(), 2u);
            EXPECT_TRUE(dynamic_cast<const Model::VoiceRecordingResult*>(results[0].get()));
            EXPECT_TRUE(dynamic_cast<const Model::CorrectAndWrongResult*>(results[1].get()));
            // The body above carried no userId, yet the fetched quiz has one.
            heard.push_back(results[1]->GetUserId());
        },
        Fail());
    // An empty upload calls back as well. Its "nothing" comes before the "12" of the fetch that
    // was started earlier.
    GamePlayResultEndpointSend().SendData([this](std::int64_t) { heard.push_back("nothing"); }, Fail(), {},
                                          "12");
    RunFrames();
    EXPECT_EQ(heard, (Lines{"sent", "nothing", "12"}));
}

TEST_F(UploadsTest, ClaimsBadges) {
    // The books go out in the order given, 13 before 11; unlike readings, they are not sorted.
    ClaimPlaylistBadgeEndpoint::ClaimPlaylists(
        "12", {{{.id = "41", .bookIds = {"13", "11"}}}}, [this] { heard.push_back("done"); }, Fail());
    RunFrames();
    EXPECT_EQ(heard, Lines{"done"});
    EXPECT_EQ(TakeSent(), Lines{"POST /api/mobile/child/12/playlistBadgeClaim "
                                R"({"playlists":[{"id":"41","bookIds":["13","11"]}]})"});
}

TEST_F(UploadsTest, SendsRecordings) {
    // The length 6 is given because the text has a zero byte, at which a plain literal would end.
    // With the byte 0xff it isn't valid UTF-8 either, so the recording has to travel as raw bytes.
    // The second round sends an empty recording, which gets a path too.
    for (const std::string& recording : {std::string("RIFF\0\xff", 6), std::string()}) {
        std::string path;
        MediaUploadEndpoint::SendMedia(
            recording,
            [&](const std::string& answer) {
                // The endpoint passes the answer on as text, so reading it is left to the caller.
                path = Json::Read<MediaUploadEndpoint::MediaResponse>(answer).path;
            },
            Fail());
        RunFrames();
        EXPECT_TRUE(path.starts_with("recordings/")) << path;
        const auto sent = TakeWhole();
        ASSERT_EQ(sent.size(), 1u);
        EXPECT_EQ(sent[0].target, "/api/media");
        // A child is signed in, but its token must not go along with a recording.
        EXPECT_FALSE(sent[0].headers.contains("authorization"));
    }
}

}  // namespace
