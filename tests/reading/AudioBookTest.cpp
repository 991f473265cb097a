/*
 * Plays a book as sound in the whole program and checks which pages the service is told were
 * heard. Each test builds a script and hands it to Drive, which returns the records. Drive calls
 * within a test share one data folder, so a later run finds what an earlier one left.
 */
#include "ReadingTest.h"
#include "local_db/core/LocalFileLoader.h"

namespace {

using AudioBookTest = ReadingTest;

// The cover does what the button beside it does.
const std::string listen =
    "tap Headphones\ntap Panel/Cover\nuntil 60 AudioBookPlayer AudioBook.isPlaying true\n";

// 600 frames of 0.25 seconds are 150 seconds, enough for the sound to play out. Hearing three more
// seconds afterwards adds no second record.
TEST_F(AudioBookTest, AWholeListeningIsRecordedOnceAndCanBeHeardAgain) {
    const Texts records = Drive(Show("11") + listen + R"(run 10
tap Controls/Stop
run 5
expect Elapsed text 00:10
tap Controls/Play
frames 600 0.25
expect Controls/Play active true
tap Controls/Play
run 3
expect Elapsed text 00:03
tap Back
expect Navigator activeScreen BookDetails
expect Actions/Read active true
run 2
sent
)");
    EXPECT_EQ(records, Texts{"read 11 [0,1,2,3,4,5,6,7,8,9,10,11,12]"});
    EXPECT_EQ(Files::List(GetData() + "/reminders").size(), 2);  // to come back, and of the books begun
}

// The handle jumps to the end after about five seconds, so only page 0 counts. The quit happens
// without network, and the next run sends the record within its 65 seconds.
TEST_F(AudioBookTest, WhatWasSkippedDoesNotCountAndAQuitLosesNothing) {
    const Texts records = Drive(Show("11") + listen + R"(run 5
drag Way/Handle Length
until 5 AudioBookPlayer AudioBook.isPlaying false
run 2
sent
device network false
quit
)");
    EXPECT_EQ(records, Texts{});
    EXPECT_EQ(Drive("frames 260 0.25\nsent\n"), Texts{"read 11 [0]"});
}

TEST_F(AudioBookTest, ABookWithoutANarrationTimeIsAsLongAsItsSound) {
    Drive(Show("11") + listen);
    const std::string table = GetData() + "/TableV2Book.json";
    std::string books = LocalFileLoader::GetData(table).value();
    const std::string member = "narrationTime";
    // The loop ends because the replacement doesn't contain the member's name.
    for (std::size_t at; (at = books.find(member)) != books.npos;)
        books.replace(at, member.size(), "unknown");
    Files::Write(table, books);
    EXPECT_EQ(Drive(Show("11") + listen + "run 2\ntap Back\nrun 2\nsent\n"), Texts{"read 11 [0]"});
}

TEST_F(AudioBookTest, DownloadsAnewAfterASoundThatIsNoneOrAScreenThatWasLeft) {
    Files::Write(GetData() + "/audios/9_1_audio.mp3", "of another book");
    Drive(R"(allow "unknown format"
allow "can't be played"
rules [{"call": "GET files/extras/*", "body": "no sound"}, {"call": "GET files/extras/*", "wait": 2}]
)" + Show("11") +
          R"(tap Headphones
tap Listen
until 60 Listen/Failed active true
tap Listen
expect Listen/Progress active true
)" + Show("14") +
          "expect ListenButton active false\n" + Show("11") + listen);
    // The sound planted for book 9 must be gone, and the failed download may leave nothing beside
    // the good file.
    const Texts files = Files::List(GetData() + "/audios");
    ASSERT_EQ(files.size(), 1);
    EXPECT_TRUE(files[0].starts_with("11_"));
}

}  // namespace
