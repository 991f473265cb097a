/*
 * Reads books and plays their games in the whole program and checks the records that reach the
 * service. Several tests end a run by a quit or a kill and look at what the data folder still
 * holds, either directly or through a second run that sends it. Records are compared as a multiset
 * where their order may vary, which still notices one that is sent twice.
 */
#include "ReadingTest.h"
#include "local_db/core/LocalFileLoader.h"

TEST_F(ReadingTest, AStoryAndBooksOfGamesFromCoverToCover) {
    // The path is relative, so the test has to run from the folder that contains `tests`.
    const Texts records = Drive(Files::Read("tests/reading/cover-to-cover.drive").value());
    // Uploads of different kinds overtake one another.
    EXPECT_EQ(std::multiset(records.begin(), records.end()),
              (std::multiset<std::string>{
                  "read 14 [0,1,2,3,4]", "game 20 newlistening true", "game 20 wordordering true",
                  "game 20 audio true", "claim 42 [11,19,16,20]", "read 20 [1,2,3,4]", "read 22 [0]",
                  "read 14 [4,5,6,7,8]", "read 22 [0,1]", "game 22 flashcards false"}));
}

TEST_F(ReadingTest, OnlyAChildsFirstWholeReadingIsRewarded) {
    const std::string finish = "frames 400 0.25\n";
    const std::string expectNoReward = "expect Navigator activeScreen BookRecommend\nrun 2\nsent\n";
    EXPECT_EQ(Drive(Open("13") + finish + expectNoReward), Texts{"read 13 [0,1,2,3,4,5]"});
    // Without the first run's data the second person begins as on a new device. The same reading
    // then ends on the same screen but leaves no record.
    Files::Remove(GetData());
    EXPECT_EQ(Drive(Open("13") + finish + expectNoReward, "robin"), Texts{});
}

TEST_F(ReadingTest, AQuitInTheMiddleOfAGameKeepsItsResult) {
    // The network goes before the quit, so the reading and the unfinished game can reach the
    // service only from the disk, in the next run. The game arrives with the status false.
    Drive("device microphone samples/sounds/chirp.ogg\n" + Show("20") + R"(tap Actions/Read
until 60 GameInfoWindow active true
run 1
tap Begin
until 9 Item1 interactable true
tap Item1
run 1
device network false
quit
)");
    const Texts records = Drive("frames 260 0.25\nsent\n");
    EXPECT_EQ(std::multiset(records.begin(), records.end()),
              (std::multiset<std::string>{"read 20 [1]", "game 20 newlistening false"}));
}

TEST_F(ReadingTest, AKilledProgramKeepsWhatWasRead) {
    const std::string turnPage = "call OpenBook ShowNextPage\nuntil 9 OpenBook isPlaying true\n";
    EXPECT_EQ(Drive(Open("13") + turnPage + "run 5\npause\n"), Texts{});
    // The first `sent` shows the reading that the kill left behind, the second only what came
    // after it. The third run proves that neither is sent again.
    EXPECT_EQ(Drive("run 2\nsent\n" + Open("13") + "call OpenBook BookEnd false\nrun 2\nsent\n"),
              (Texts{"read 13 [0,1]", "read 13 [1]"}));  // it goes on at the same page
    EXPECT_EQ(Drive("run 2\nsent\n"), Texts{});
}

// A long game or a soundtrack has no page that is turned.
TEST_F(ReadingTest, AKilledProgramLosesNoMoreThanAMinute) {
    const std::string playGame =
        Show("20") + "tap Actions/Read\nuntil 60 GameInfoWindow active true\nrun 1\ntap Begin\n";
    const std::string listen =
        Show("11") + "tap Headphones\ntap Panel/Cover\nuntil 60 AudioBookPlayer AudioBook.isPlaying true\n";
    for (const std::string& begin : {playGame, listen}) {
        // 260 frames of 0.25 seconds are 65 seconds without a turned page, then the run is killed.
        // At least 55 of them must already be on the disk.
        Drive(begin + "frames 260 0.25\n");
        const auto queue = LocalFileLoader::GetData(GetData() + "/SendTableBookReadingData.json").value();
        const std::string_view reading = Json::FindMember(queue, "mUnfinished");
        EXPECT_GE(Json::Read<float>(Json::FindMember(reading, "duration")), 55) << begin;
    }
}

TEST_F(ReadingTest, ARecordingThatWasSentCountsAlthoughAnotherChildIsReading) {
    const std::string chooseTheo =
        "screen ProfileSelector\nrun 0.5\ntap Reader#3\nuntil 20 Library active true\n";
    // The upload is held for 4 seconds, and the other child is chosen in the meantime. The 6
    // seconds at the end outlast the wait, so the result must have arrived, and just once.
    const Texts records = Drive("device microphone samples/sounds/chirp.ogg\n" + chooseTheo + Open("20") +
                                    R"(call OpenBook LoadPage 3
until 60 GameInfoWindow active true
run 1
tap Begin
run 0.5
tap record
run 1
tap stop
until 5 RecordingPanel active true
run 0.3
rules [{"call": "POST media", "wait": 4}]
tap Send
tap RecordingPanel/Sheet/Frame/Close
until 2 OpenBook pageIndex 4
screen ProfileSelector
run 0.5
tap Reader#2
run 6
sent
)",
                                "robin");
    EXPECT_EQ(std::ranges::count(records, "game 20 audio true"), 1);
}
