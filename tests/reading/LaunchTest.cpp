/*
 * Follows a book from the tap on Read through download, unpacking and the first page to the end of
 * the reading, with something going wrong or getting in between. Scripts steer the program and the
 * answers of the service; the tests then compare the records sent and what lies in the folder of
 * the books. A stored book is an archive, which is kept, and an unpacked folder, which a later
 * start removes. Many tests therefore need a second run on the same data.
 */
#include "FullDisk.h"
#include "ReadingTest.h"
#include "book_delivery/LirroCompresser.h"

namespace {

using LaunchTest = ReadingTest;

const std::string turnPage = "run 2\ncall OpenBook ShowNextPage\nrun 2\n";

TEST_F(LaunchTest, AnArchiveThatIsNoBookCanBeDownloadedAnew) {
    const std::string fail =
        "tap Actions/Read\nuntil 60 Read/Failed active true\nexpect Read/Download active true\n";
    // The three rules are used up in turn, one by each tap on Read: an error status, a download
    // cut short and a body that is no archive. The run after it has no rules, so the same book
    // must open.
    Drive(R"(allow " : "
rules [{"call": "GET files/archives/11.lrr", "status": 500}, {"call": "GET files/archives/11.lrr", "cut": 9000}, {"call": "GET files/archives/11.lrr", "body": "not gzip"}]
)" + Show("11") +
          fail + fail + fail + "expect Navigator activeScreen BookDetails\n");
    EXPECT_EQ(GetStoredBooks(), Texts{});
    Drive(Open("11"));
}

TEST_F(LaunchTest, ABookWithoutPagesCanBeDownloadedAnew) {
    // The quit matters: it removes the unpacked folder, so the archive is the one entry left and
    // `at(0)` below finds it.
    Drive(Open("11") + "quit\n");
    const std::string books = GetData() + "/books/";
    const std::string source = GetData() + "/source";
    for (const char* name : {"book", "resources"})
        Files::Write(source + "/" + name + ".xml", std::string("<") + name + "/>");
    // The new archive can be unpacked but holds two empty XML elements, so the failure comes from
    // the missing pages and not from the format.
    LirroCompresser::CompressDirectory(source, books + Files::List(books).at(0));
    Drive("allow \"no page\"\n" + Show("11") +
          "tap Actions/Read\nuntil 9 Read/Failed active true\nexpect Read/Download active true\n"
          "expect Navigator activeScreen BookDetails\n");
    EXPECT_EQ(GetStoredBooks(), Texts{});
}

TEST_F(LaunchTest, ASoundArchiveWaitsUntilThereIsRoomToOpenIt) {
    Drive(Open("11"));
    {
        // The limit is bound to this block and must be gone before the last run. That run has no
        // network, so it can open the book only from the archive that survived the failure.
        const FullDisk disk(400'000);  // the tables have room
        Drive("allow \"can't write\"\n" + Show("11") +
              "tap Actions/Read\nuntil 60 Read/Failed active true\nexpect Read/Play active true\n");
    }
    EXPECT_EQ(GetStoredBooks(), Texts{"archive 11"});
    Drive("device network false\n" + Open("11"));
}

// Holds back the word list until a call that the script doesn't expect to come. The download
// itself is complete at progress 1, which leaves the program waiting for the words alone.
const std::string waitForWords = R"(rules [{"call": "GET files/words/*", "after": "GET mobile/never"}]
tap Actions/Read
until 60 Actions/Read progress 1
frames 2
expect Read/Play active false
)";

// Play, a pause and a return during the wait must not open the book twice, hence one record. Book
// 14 is left during its wait, so its archive is stored but never unpacked.
TEST_F(LaunchTest, OpensOnceWhateverHappensWhileTheWordListIsFetched) {
    const Texts records = Drive(Show("11") + waitForWords + R"(call Actions/Read Play
pause
return
until 60 OpenBook isPlaying true
run 2
call OpenBook BookEnd false
)" + Show("14") + waitForWords + R"(screen Library
run 5
expect Navigator activeScreen Library
sent
)");
    EXPECT_EQ(records, Texts{"read 11 [0]"});
    EXPECT_EQ(GetStoredBooks(), (Texts{"folder 11", "archive 11", "archive 14"}));
}

// While the page loads, the details stay on show. If the reader goes to the library in that time,
// the loaded book must not push itself in front, and its page count stays 0.
TEST_F(LaunchTest, WhatStoodThereStaysUntilTheFirstPageCanBeSeen) {
    const std::string load =
        "tap Actions/Read\nuntil 60 OpenBook isLoadingPage true\n"
        "expect Navigator activeScreen BookDetails\n";
    EXPECT_EQ(Drive(Show("11") + load +
                    "until 60 Navigator activeScreen Book\n"
                    "expect OpenBook isLoadingPage false\ncall OpenBook BookEnd false\n" +
                    Show("14") + load +
                    "screen Library\nrun 2\nexpect Navigator activeScreen Library\n"
                    "expect OpenBook pageCount 0\nsent\n"),
              Texts{"read 11 [0]"});
}

TEST_F(LaunchTest, ABookThatAsksForTheMicrophoneOpensAfterTheAnswer) {
    Drive("device microphone samples/sounds/chirp.ogg\ndevice permission grant\n" + Show("22") +
          R"(tap Actions/Read
until 60 AndroidMicrophonePermissionModal active true
run 0.5
tap Yes
until 60 Navigator activeScreen Book
)");
}

// A press on the headphones hides the Read button and a tap brings it back, all while the word
// list is still held.
TEST_F(LaunchTest, CanBeReadAfterALookAtTheHeadphonesWhileTheWordListIsFetched) {
    Drive(Show("11") + waitForWords + R"(press Headphones
release
expect Actions/Read active false
tap Headphones
tap Actions/Read
until 60 OpenBook isPlaying true
)");
}

TEST_F(LaunchTest, AWordListThatIsLateComesIntoTheOpenBook) {
    // The first opening stores the archive, so the second is playing within a second, before the
    // list arrives after three. The 5 seconds on page 1 outlast that wait, and the underline shows
    // that the open page took the words.
    Drive(Open("11") +
          "call OpenBook LoadPage 1\nrun 2\ntap Faded/Pause\ntap Toggles/Narration\ntap Leave\n" +
          R"(rules [{"call": "GET files/words/*", "wait": 3}]
)" + Show("11") +
          R"(tap Actions/Read
until 1 OpenBook isPlaying true
call OpenBook LoadPage 1
run 5
expect WordUnderline active true
)");
}

TEST_F(LaunchTest, ADownloadThatWasLeftIsStoredButOpensNothing) {
    // The second is long enough to reach book 14 before the archive of book 11 is there. The late
    // archive must not replace the book being opened, yet book 11 can be played afterwards.
    Drive(R"(rules [{"call": "GET files/archives/11.lrr", "wait": 1}]
)" + Show("11") +
          "tap Actions/Read\n" + Show("14") + R"(expect Read/Download active true
tap Actions/Read
until 60 OpenBook bookID 14
call OpenBook BookEnd false
)" + Show("11") +
          "expect Read/Play active true\n");
}

TEST_F(LaunchTest, AQuitHandsTheReadingOverAndAPauseDoesNot) {
    // `sent` comes after the pause and prints nothing, so the reading went on. The next run sends
    // a single record with both pages.
    EXPECT_EQ(Drive(Open("11") + "pause\nreturn\ncall OpenBook Resume\n" + turnPage +
                    "sent\ndevice network false\nquit\n"),
              Texts{});
    EXPECT_EQ(GetStoredBooks(), Texts{"archive 11"});
    EXPECT_EQ(Drive("frames 260 0.25\nsent\n"), Texts{"read 11 [0,1]"});
}

TEST_F(LaunchTest, AnotherScreenOverTheBookEndsTheReading) {
    // Book 11 gets no `BookEnd`; showing the library is what closes its reading.
    const Texts records = Drive(Open("11") + turnPage + "screen Library\n" + Open("14") +
                                "run 2\ncall OpenBook BookEnd false\nrun 2\nsent\n");
    EXPECT_EQ(records, (Texts{"read 11 [0,1]", "read 14 [0]"}));
}

TEST_F(LaunchTest, TheNextStartRemovesWhatAKillLeaves) {
    Drive(Open("11"));
    EXPECT_EQ(GetStoredBooks(), (Texts{"folder 11", "archive 11"}));
    // An empty script still starts the program, and that is enough to clear the folder.
    Drive("");
    EXPECT_EQ(GetStoredBooks(), Texts{"archive 11"});
}

TEST_F(LaunchTest, WhoMayNotKeepBooksKeepsNoArchive) {
    Drive("", "omar");
    const std::string store = GetData() + "/service.json";
    const std::string people = Files::Read(store).value();
    // Finds the first "true" after the member's name and replaces just these four letters, so the
    // rest of the stored text stays as the first run wrote it.
    const std::size_t right = people.find("true", people.find("isOfflineAvailable"));
    Files::Write(store, std::string(people).replace(right, 4, "false"));

    Drive(Open("11") + "run 2\ncall OpenBook BookEnd false\nexpect Read/Download active true\n", "omar");
    // The folder is there because the run is killed.
    EXPECT_EQ(GetStoredBooks(), Texts{"folder 11"});
}

}  // namespace
