/*
 * Taps the buttons of a recording game and checks which layers are shown, whether the microphone
 * runs, and what is reported at the end. OpenRecording builds a page with four layers and counts
 * the finished recordings, while GetShown turns the visible layers into a short text. The tests
 * interrupt a recording in several ways: by a second tap, a pause, a stopped or turned page, or a
 * microphone that is pulled out.
 */
#include "games/common/VoiceTest.h"
#include "games/voice_recording/VoiceRecordingGame.h"

namespace {

using Status = VoiceRecordingGame::VoiceStatus;

class VoiceRecordingTest : public VoiceTest {
protected:
    // What is given in more follows the last member of the JSON object, so it has to be empty or
    // begin with a comma.
    VoiceRecordingGame& OpenRecording(const std::string& more = "") {
        const auto layer = [](const std::string& guid, int y) {
            // The layers are 100 high and stand 200 apart, so a tap on one can't hit another. Each
            // has an animation "go" of half a second, which the tests name as a hiding animation.
            return "<layer guid='" + guid + "' type='3'><position><x>0</x><y>" + std::to_string(y) +
                   "</y><z>0</z></position><size><x>100</x><y>100</y></size><pivot><x>0.5</x><y>0.5</y></"
                   "pivot>"
                   "<animations><animation guid='go' length='0.5'/></animations></layer>";
        };
        auto& game = OpenGame<VoiceRecordingGame>(
            "voicerecording",
            R"({"recordbutton":"record","stoprecordbutton":"stop","timerlayer":"time","nomicrophonelayer1":"none")" +
                more + "}",
            layer("record", 400) + layer("stop", 200) + layer("time", 0) + layer("none", -200));
        game.EventRecordFinished.Add(subscriber, [this] { ++finished; });
        return game;
    }
    // Which buttons and signs are seen.
    static std::string GetShown() {
        // The names come in this fixed order, each with a space behind it, so "stop time " means
        // these two and an empty text means none.
        std::string names;
        for (const char* guid : {"record", "stop", "time", "none"})
            names += Get(guid).IsActive() ? std::string(guid) + " " : "";
        return names;
    }

    // Counts across all games that a test opens, so a test that opens several has to set it back
    // itself.
    int finished = 0;
    const Subscriber subscriber;
};

TEST_F(VoiceRecordingTest, RecordsUntilItIsStoppedOrFull) {
    VoiceRecordingGame& game = OpenRecording(R"(,"recordingtime":3)");
    EXPECT_EQ(GetShown(), "record ");
    Tap("record");
    EXPECT_EQ(GetShown(), "stop time ");
    // Of the 3 seconds a little is already gone, and fractions are cut off: 2.9 would be written
    // as 0:02.
    EXPECT_EQ(Get("time").GetText(), "0:02");
    Tap("stop");  // too soon to be meant for it
    EXPECT_EQ(finished, 0);
    Run(1);
    Tap("stop");
    EXPECT_EQ(GetShown(), "record ");
    // A second of sound takes 2 * 16000 bytes, so 1.2 seconds are 38400, with 44 more in front.
    // The tolerance of 6000 bytes is a little less than 0.2 seconds, as taps take time too.
    EXPECT_NEAR(static_cast<double>(game.GetRecordedAudio().size()), 44 + 2 * 1.2 * 16000, 6000);

    Tap("record");
    Run(5);
    EXPECT_EQ(finished, 2);
    // When the time limit ends the recording its length is exact: 44 + 96000 bytes. With the one
    // that was stopped by hand, two are finished.
    EXPECT_EQ(game.GetRecordedAudio().size(), 44u + 2 * 3 * 16000);

    // Has to be set before GameOver, because the result line ends with it.
    game.mediaPath = "voices/1.wav";
    game.GameOver(true);
    game.GameOver(true);
    RunFrames(1);
    ASSERT_EQ(results.size(), 1u);
    EXPECT_TRUE(results[0].starts_with("audio : Succes / 2 / length: 3.")) << results[0];
    EXPECT_TRUE(results[0].ends_with(" / voices/1.wav"));
    EXPECT_EQ(GetShown(), "");  // a second one would be in no result
}

// The buttons leave with an animation, or with one that is not there.
TEST_F(VoiceRecordingTest, QuickTouchesCountOnce) {
    // The layers have "go" but not "lost". A missing animation must not leave the game waiting for
    // its end.
    for (const char* animation : {"go", "lost"}) {
        const VoiceRecordingGame& game =
            OpenRecording(std::string(R"(,"recordbuttonhideanimation":")") + animation +
                          R"(","stoprecordbuttonhideanimation":")" + animation + "\"");
        finished = 0;
        // The second tap comes while the button is still leaving. It must neither start another
        // recording nor stop the first.
        Tap("record"), Tap("record");
        // Two seconds are enough for the button to leave and for the stop not to count as too
        // soon.
        Run(2);
        EXPECT_EQ(game.GetVoiceStatus(), Status::Recording);
        Tap("stop"), Tap("stop");
        Run(1);
        EXPECT_EQ(game.GetVoiceStatus(), Status::Idle);
        EXPECT_EQ(finished, 1);
        Book::Instance->Reset();
    }
}

TEST_F(VoiceRecordingTest, WhoLeavesIsNoLongerHeardAndCanComeBack) {
    const VoiceRecordingGame& game = OpenRecording(R"(,"recordbuttonhideanimation":"go")");
    Page& page = *Book::Instance->GetCurrentPage();
    Tap("record");
    // The record button is still playing its half second of hiding, so playing the page again must
    // show it as if nobody had tapped.
    page.Pause();
    page.Play();
    EXPECT_EQ(GetShown(), "record ");
    Tap("record");
    Run(1);
    EXPECT_TRUE(Microphone::IsRecording());
    page.Stop(false);
    EXPECT_FALSE(Microphone::IsRecording());
    page.Play();
    EXPECT_EQ(GetShown(), "record ");
    Tap("record");
    Run(1);
    EXPECT_EQ(game.GetVoiceStatus(), Status::Recording);
    Book::Instance->ShowNextPage();
    WaitForPage();
    EXPECT_FALSE(Microphone::IsRecording());
    // Recordings that were broken off by leaving the page are neither reported as finished nor
    // written into the results.
    EXPECT_EQ(finished, 0);
    EXPECT_TRUE(results.empty());
}

TEST_F(VoiceRecordingTest, GoesOnThroughAPauseUntilItIsFull) {
    OpenRecording(R"(,"recordingtime":3,"stoprecordbuttonhideanimation":"go")");
    Tap("record");
    Book::Instance->Pause();
    Run(1);
    EXPECT_TRUE(Microphone::IsRecording());
    Run(2.5f);
    EXPECT_FALSE(Microphone::IsRecording());
    EXPECT_EQ(finished, 1);
    Book::Instance->Resume();
    EXPECT_EQ(GetShown(), "record ");
}

TEST_F(VoiceRecordingTest, SaysThatThereIsNoMicrophoneUntilThereIsOne) {
    UnplugMicrophone();
    OpenRecording();
    EXPECT_EQ(GetShown(), "none ");
    PlugInMicrophone();
    // Nobody touches anything here: the game has to notice the new microphone by itself within
    // half a second.
    Run(0.5f);
    EXPECT_EQ(GetShown(), "record ");
}

TEST_F(VoiceRecordingTest, AMicrophoneThatIsUnpluggedEndsTheRecording) {
    OpenRecording();
    Tap("record");
    Run(1);
    UnplugMicrophone();
    Run(0.5f);
    EXPECT_EQ(GetShown(), "none ");
    EXPECT_EQ(finished, 0);
    PlugInMicrophone();
    Run(3);
    EXPECT_EQ(GetShown(), "record ");

    Tap("record");
    Run(1);
    // No time runs between the unplugging and the tap, so the stop may come before the game has
    // noticed. The recording must not count as finished in this order either.
    UnplugMicrophone();
    Tap("stop");
    Run(4);
    EXPECT_EQ(GetShown(), "none ");
    EXPECT_EQ(finished, 0);
}

TEST_F(VoiceRecordingTest, WritesMinutesAndSeconds) {
    // Fractions are cut off, so 125.7 is 2 * 60 + 5 seconds. Slightly less than zero still gives
    // 0:00, and a full hour begins again at 0:00 because hours are not written.
    const std::pair<float, const char*> cases[] = {
        {125.7f, "2:05"}, {59.9f, "0:59"}, {-0.02f, "0:00"}, {3600, "0:00"}};
    for (const auto& [time, text] : cases) EXPECT_EQ(VoiceRecordingGame::FormatTimeToString(time), text);
}

}  // namespace
