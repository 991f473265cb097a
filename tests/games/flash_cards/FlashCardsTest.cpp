/*
 * Plays the page with two cards that turn over and show buttons to hear and to say their text.
 * What is said while a button is held goes as a sound file to a scoring service, here a small
 * server inside the test, and its answer comes back through EventSpeechAnalyzed. The server, its
 * settings and the microphone have to be in place before the game opens, since the game asks at
 * once whether the service can be reached. Tests that speak therefore go through OpenCards, then
 * Turn, Hold and WaitForAnswers.
 */
#include "games/flash_cards/FlashCards.h"

#include <mutex>

#include "book_runtime/layers/CardLayer.h"
#include "engine/net/LoopbackServer.h"
#include "games/common/VoiceTest.h"

namespace {

using Connection = LoopbackServer::Connection;
using Response = std::shared_ptr<const FlashCards::SpeachaceResponse>;

class FlashCardsTest : public VoiceTest {
protected:
    // Says how the scoring service answers.
    FlashCards& OpenCards(std::function<void(Connection&)> answer = {}) {
        server.emplace([this, answer = std::move(answer)](const std::string& request, Connection& client) {
            // The check of the connection is answered here and not recorded, so requests holds
            // only what was sent to be scored.
            if (request.starts_with("GET /test")) return client.Answer("200 OK", "yes");
            {
                // The server calls this on its own thread. The lock ends before the answer, which
                // may take its time.
                const std::lock_guard lock(mutex);
                requests.push_back(request);
            }
            // Without a function the request is recorded but gets no answer.
            if (answer) answer(client);
        });
        SpeechSettings::Get() = {server->GetAddress(""), "a+b%2B", "KQL-RCH-12277",
                                 server->GetAddress("/test")};
        // Only the first button gets animations for coming and going, although the layers of all
        // buttons contain them.
        auto& game = OpenGame<FlashCards>(
            "flashcards",
            R"({"card1":"left","card2":"right","button1":"hear","effect1":"none","recbutton1":"say","text1":"the goose",)"
            R"("recbutton2":"say2","text2":"a mouse","animbutton1show":"come","animbutton1hide":"go"})",
            Card("left", 300) + Card("right", -300) + Button("hear", 0, 500) + Button("say", 0, 300) +
                Button("say2", 0, 100));
        // A null response is kept as well; it stands for an answer that could not be used.
        game.EventSpeechAnalyzed.Add(subscriber,
                                     [this](Response response) { answers.push_back(std::move(response)); });
        // Lets the check of the connection finish before a test begins.
        WaitForAnswers();
        return game;
    }

    static std::string Card(const std::string& guid, int x) {
        return "<layer guid='" + guid +
               "' type='4'><resources><string>picture</string><string>picture</string></resources>" +
               Place(x, 0) + "</layer>";
    }
    static std::string Button(const std::string& guid, int x, int y) {
        return "<layer guid='" + guid + "' type='1'><resources><string>picture</string></resources>" +
               Place(x, y) +
               "<animations><animation guid='come' length='0.3'/><animation guid='go' "
               "length='0.3'/></animations></layer>";
    }
    static std::string Place(int x, int y) {
        return "<position><x>" + std::to_string(x) + "</x><y>" + std::to_string(y) +
               "</y><z>0</z></position><size><x>100</x><y>100</y></size><pivot><x>0.5</x><y>0.5</y></pivot>";
    }

    // Waits until the card has turned, since its buttons appear after that.
    void Turn(const char* card) {
        Tap(card);
        Run(0.5f);
    }
    // The game records while the button is pressed and sends the recording when it is let go.
    void Hold(const char* button, float seconds) {
        Press(Get(button).GetPosition());
        Run(seconds);
        Release();
    }

    std::optional<LoopbackServer> server;
    std::mutex mutex;
    std::vector<std::string> requests;
    std::vector<Response> answers;
    const Subscriber subscriber;
};

TEST_F(FlashCardsTest, TellsWhichCardsWereTurned) {
    FlashCards& game = OpenCards();
    EXPECT_FALSE(Get("hear").IsActive());
    Turn("left");
    EXPECT_TRUE(Get("hear").IsActive() && Get("say").IsActive());
    // One card of two isn't enough.
    EXPECT_FALSE(game.WasVictorious());
    Tap("left");
    Run(0.4f);
    EXPECT_TRUE(Get("hear").IsActive()) << "until its animation is over";
    EXPECT_FALSE(Get("say").IsActive()) << "it has none";
    Run(0.5f);
    EXPECT_FALSE(Get("hear").IsActive());

    Turn("left");
    Tap("left");
    Run(0.4f);
    Turn("left");  // back before the button has gone
    // The animation that hides the button was still running. Its end must not hide a button that
    // is wanted again.
    EXPECT_TRUE(Get("hear").IsActive());

    Page& page = *Book::Instance->GetCurrentPage();
    Tap("right");
    // The pause catches the card in the middle of its turn. It must count as turned right after
    // the resume, with no further frame.
    page.Pause();
    Run(0.5f);
    page.Resume();
    EXPECT_TRUE(game.WasVictorious());
    EXPECT_TRUE(Get("say2").IsActive());
    page.Stop(false);
    // Flash cards send no result for a single page, only this sum for the book.
    BookStatistics::Instance->SendBookData(*Book::Instance->GetData());
    RunFrames(1);
    EXPECT_EQ(results, std::vector<std::string>{"flashcards : Succes / 2 / 2"});
}

TEST_F(FlashCardsTest, SendsWhatWasSaidToBeScored) {
    FlashCards& game = OpenCards([](Connection& client) {
        // Keeps the answer back long enough for the test to see that the game is evaluating.
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        client.Answer("200 OK",
                      R"({"status":"success","new":1,"text_score":{"speechace_score":{"pronunciation":87},
            "word_score_list":[{"word":"the","quality_score":90}]},
            "score_issue_list":[{"source":"word","short_message":"response_no_speech"},
                                {"source":"overall","short_message":"response_correct"}]})");
    });
    Turn("left");
    Hold("say", 1);
    EXPECT_EQ(game.GetVoiceStatus(), FlashCards::VoiceStatus::EvaluatingCard1);
    EXPECT_FALSE(Microphone::IsRecording());
    WaitForAnswers();
    EXPECT_EQ(game.GetVoiceStatus(), FlashCards::VoiceStatus::Idle);
    ASSERT_EQ(answers.size(), 1u);
    ASSERT_TRUE(answers[0] && answers[0]->text_score);
    // The first issue concerns a single word and is passed over; the verdict on the whole comes
    // second.
    EXPECT_EQ(answers[0]->GetFidelityClass(), "CORRECT");
    EXPECT_EQ(answers[0]->text_score->GetQualityScore(), 87);
    EXPECT_EQ(answers[0]->text_score->word_score_list.at(0).quality_score, 90);

    ASSERT_EQ(requests.size(), 1u);
    const std::string& request = requests[0];
    // The sender chooses the boundary, so it is read from the header. In the body each one is
    // preceded by two more dashes.
    const std::string key = "boundary=";
    const std::size_t start = request.find(key) + key.size();
    const std::string boundary = "--" + request.substr(start, request.find("\r\n", start) - start);
    const std::string wav(game.GetRecordedAudio().begin(), game.GetRecordedAudio().end());
    // The header has 44 bytes, and a second of sound has 16000 samples of two bytes. The 4000
    // bytes of tolerance are an eighth of a second.
    EXPECT_NEAR(static_cast<double>(wav.size()), 44 + 2 * 16000, 4000);
    // The key is encoded exactly once: its plus becomes %2B and its percent sign %25, so a+b%2B is
    // sent as a%2Bb%252B.
    EXPECT_TRUE(request.starts_with(
        "POST /api/scoring/text/v9/json?key=a%2Bb%252B&dialect=en-us&user_id=KQL-RCH-12277 HTTP/"))
        << request.substr(0, 200);
    // The body is compared byte for byte with the recording the game still holds.
    EXPECT_EQ(request.substr(request.find("\r\n\r\n") + 4),
              boundary + "\r\nContent-Disposition: form-data; name=\"text\"\r\n\r\nthe goose\r\n" + boundary +
                  "\r\nContent-Disposition: form-data; name=\"user_audio_file\"; "
                  "filename=\"user_audio_file.dat\"\r\n"
                  "Content-Type: application/octet-stream\r\n\r\n" +
                  wav + "\r\n" + boundary + "--\r\n");
}

TEST_F(FlashCardsTest, GoesOnAfterAnswersThatSayNothing) {
    const std::function<void(Connection&)> cases[] = {
        [](Connection& client) { client.Answer("403 Forbidden", "{}"); },
        [](Connection& client) { client.Answer("200 OK", "[\"no\"]"); },
        [](Connection& client) { client.Send("HTTP/1.1 200 OK\r\nContent-Length: 99\r\n\r\n{\"status\":"); },
        [](Connection&) {},  // hangs up
    };
    for (const auto& answer : cases) {
        FlashCards& game = OpenCards(answer);
        Turn("right");
        Hold("say2", 0.5f);
        WaitForAnswers();
        // Each failure gives exactly one null response and no error message, and the game is ready
        // to record again.
        EXPECT_EQ(answers, std::vector<Response>{nullptr});
        EXPECT_EQ(errors, std::vector<std::string>{});
        EXPECT_EQ(game.GetVoiceStatus(), FlashCards::VoiceStatus::Idle);
        answers.clear();
        Book::Instance->Reset();
    }
}

TEST_F(FlashCardsTest, ALongRecordingIsSentBeforeItsEnd) {
    const FlashCards& game = OpenCards([](Connection& client) { client.Answer("200 OK", "{}"); });
    Turn("left");
    Hold("say", 18);
    WaitForAnswers();
    EXPECT_EQ(answers.size(), 1u);
    // The recording stops by itself after 15 seconds, which makes 480044 bytes. Letting go three
    // seconds later doesn't send it again.
    EXPECT_EQ(game.GetRecordedAudio().size(), 44u + 2 * 15 * 16000);
}

TEST_F(FlashCardsTest, WhoLeavesIsNoLongerHeard) {
    const std::function<void()> ways[] = {[] { Book::Instance->GetCurrentPage()->Stop(false); },
                                          [] { Book::Instance->ShowNextPage(); }, [] { Scene::Clear(); }};
    for (const auto& leave : ways) {
        OpenCards();
        Turn("left");
        Press(Get("say").GetPosition());
        Run(0.5f);
        EXPECT_TRUE(Microphone::IsRecording());
        leave();
        RunFrames(1);
        EXPECT_FALSE(Microphone::IsRecording());
        // Letting go of a button that has been left must not send anything. The wait that follows
        // gives a stray request time to show up.
        Release();
        WaitForAnswers();
        EXPECT_TRUE(requests.empty());
        // One of the ways clears the whole scene, so it is loaded again for the next round.
        Scene::Load("book");
        RunFrames(1);
    }
}

TEST_F(FlashCardsTest, PlaysOnWithoutMicrophoneOrConnection) {
    OpenCards();
    SpeechSettings::Get().testAddress = "";
    // The first check succeeded when the cards were opened. The game repeats it, and within eleven
    // seconds it has noticed that the address no longer answers.
    Run(11);
    Turn("left");
    Hold("say", 0.5f);
    EXPECT_TRUE(requests.empty());

    UnplugMicrophone();
    OpenCards();
    Turn("left");
    EXPECT_TRUE(Get("hear").IsActive());
    // With no microphone the button to speak isn't offered, while the one to listen still comes.
    EXPECT_FALSE(Get("say").IsActive());
}

TEST_F(FlashCardsTest, SaysThatTheMicrophoneWasUnplugged) {
    const FlashCards& game = OpenCards();
    Turn("left");
    Press(Get("say").GetPosition());
    Run(0.5f);
    UnplugMicrophone();
    RunFrames(2);
    Release();
    ASSERT_EQ(answers.size(), 1u);
    // The game makes this response itself, without asking the service, and letting go adds no
    // second one.
    EXPECT_EQ(answers[0]->short_message, "no_microphone");
    EXPECT_EQ(game.GetVoiceStatus(), FlashCards::VoiceStatus::Idle);
    EXPECT_TRUE(requests.empty());
}

TEST(SpeachaceResponseTest, ItsClassIsThatOfTheFirstVerdictOnAllOfIt) {
    using Issue = FlashCards::SpeachaceResponse::ScoreIssueList;
    const auto find = [](std::optional<std::vector<Issue>> issues, const char* status = "success") {
        FlashCards::SpeachaceResponse response;
        response.status = status;
        response.score_issue_list = std::move(issues);
        return response.GetFidelityClass();
    };
    // No list of issues at all means that nothing was wrong, provided the status is success. An
    // empty list gives no class.
    EXPECT_EQ(find({}), "CORRECT");
    EXPECT_EQ(find({}, "error"), "");
    EXPECT_EQ(find(std::vector<Issue>{}), "");
    // The issue about a word and the one that is no verdict are skipped. The class is the rest of
    // the name after response_, in capitals.
    EXPECT_EQ(find({{{"word", "response_correct"}, {"overall", "slow"}, {"overall", "response_free_speak"}}}),
              "FREE_SPEAK");
    // Upper and lower case count, so this isn't recognised as a verdict.
    EXPECT_EQ(find({{{"overall", "Response_No_Speech"}}}), "");
}

}  // namespace
