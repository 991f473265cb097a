/*
 * Loads books into the shared Book::Instance and checks how it turns pages, what it does when
 * files are missing or broken, and how it fits pages and buttons to a screen. Two tests go to
 * ResourceHandler directly, for the paths it accepts and the images it keeps. State carries over
 * between steps: a turn starts from the page reached before, and a changed platform is put back
 * because the device is shared.
 */
#include "BookTest.h"
#include "base/FormatError.h"
#include "book_runtime/player/ResourceHandler.h"
#include "content_log/Log.h"
#include "device/Application.h"

using OpenBookTest = BookTest;

TEST_F(OpenBookTest, GoesFromPageToPage) {
    Open("<page guid='a'/><page guid='b'/><page guid='c'/>");
    Book& book = *Book::Instance;
    bool isEnded = false;
    const Subscriber subscriber;
    book.EventBookEnded.Add(subscriber, [&](bool isFinished) { isEnded = isFinished; });
    struct Case {
        void (*turn)();
        int page;
    };
    // With three pages, an unknown name leaves the page as it is, while the numbers 3 and -1 lie
    // outside 0 to 2 and lead to page 0. The last turn, from page 2, finds no next page and ends
    // the book.
    const Case cases[] = {
        {[] { Book::Instance->ShowPrevPage(); }, 0},        {[] { Book::Instance->ShowNextPage(); }, 1},
        {[] { Book::Instance->JumpToPage("nowhere"); }, 1}, {[] { Book::Instance->JumpToPage("c"); }, 2},
        {[] { Book::Instance->ShowPrevPage(); }, 1},        {[] { Book::Instance->LoadPage(3); }, 0},
        {[] { Book::Instance->LoadPage(-1); }, 0},          {[] { Book::Instance->JumpToPage(2); }, 2},
        {[] { Book::Instance->ShowNextPage(); }, 2}};
    for (const Case& each : cases) {
        EXPECT_FALSE(isEnded);
        each.turn();
        if (book.IsLoadingPage()) {
            book.ShowNextPage();  // not before this one is there
            book.Pause();
        }
        EXPECT_EQ(WaitForPage().GetPageNumber(), each.page);
        // A pause asked for during loading does not outlast it.
        EXPECT_FALSE(book.IsPaused());
    }
    EXPECT_TRUE(isEnded);
}

TEST_F(OpenBookTest, SaysWhatIsMissing) {
    const std::string folder = testing::TempDir() + "half";
    Book::Instance->Load(folder, "", 0);
    WriteDocument(folder + "/book.xml", "<book id='half'><pages><page/></pages></book>");
    // Now book.xml is there and resources.xml is still missing: the id is read, but no page opens.
    Book::Instance->Load(folder, "", 0);
    ASSERT_EQ(Log::Instance->GetEntries().size(), 2u);
    EXPECT_EQ(Log::Instance->GetEntries()[0].identifier, folder + "/book.xml");
    EXPECT_EQ(Log::Instance->GetEntries()[1].identifier, folder + "/resources.xml");
    EXPECT_EQ(Book::Instance->GetBookID(), "half");
    EXPECT_EQ(Book::Instance->GetCurrentPage(), nullptr);

    Files::Write(folder + "/resources.xml", "<resources><list>");
    EXPECT_THROW(Book::Instance->Load(folder, "", 0), FormatError);
    Book::Instance->EventBookEnded.Add(*Book::Instance, [](bool) { FAIL(); });
    // With no page open, this must neither end the book nor start loading.
    Book::Instance->ShowNextPage();
    RunFrames(3);
    EXPECT_FALSE(Book::Instance->IsLoadingPage());
}

TEST_F(OpenBookTest, ABookThatNeverOpensInheritsNoReading) {
    Open("<page/><page/>");
    Book::Instance->ShowNextPage();
    WaitForPage();
    Book::Instance->Reset();
    // Nothing is read from this folder that could replace the visits to the first book, yet the
    // reading must be empty.
    Book::Instance->Load(testing::TempDir() + "nowhere", "other", 0);
    const BookReadingData reading = Book::Instance->GetReadData();
    EXPECT_TRUE(reading.pagesVisited.empty());
    EXPECT_EQ(reading.lastPageVisited, 0);
}

TEST_F(OpenBookTest, ReadsNothingOutsideItsFolder) {
    Open("<page/>");
    const auto resource = std::make_shared<Xml::Resource>();
    resource->guid = "it";
    ResourceHandler& store = *ResourceHandler::Instance;
    store.Add(resource);
    const std::string secret = testing::TempDir() + "secret";
    // The file exists, so an empty answer below means that the path was refused, not that nothing
    // was found.
    Files::Write(secret, "x");
    for (const std::string& path : {std::string("../secret"), secret, std::string("picture/../../secret"),
                                    std::string(".."), std::string(), std::string("..\\secret")}) {
        // The handler keeps the shared pointer, so a new path takes effect without another Add.
        resource->path = path;
        EXPECT_EQ(store.GetFilePath("it"), "") << path;
    }
    // Refused for stepping out of the folder, although it leads back into it.
    resource->path = "../book/picture";
    EXPECT_EQ(store.GetFilePath("it"), "");
    for (const char* path : {"picture", ".\\picture"}) {
        resource->path = path;
        EXPECT_NE(store.GetFilePath("it"), "") << path;
    }
}

TEST_F(OpenBookTest, KeepsOnlyWhatThePageShowsWhenMemoryIsLow) {
    Open(
        "<page><layers><layer "
        "type='1'><resources><string>picture</string></resources></layer></layers></page>");
    ResourceHandler& store = *ResourceHandler::Instance;
    std::string answers;
    const auto answer = [&](const std::string& guid, const auto& content) {
        answers += guid + (content ? " " : "none ");
    };
    for (const char* guid : {"disc", "broken", "lost", "", "unknown"}) {
        store.LoadImage(store, guid, answer, true);
    }
    EXPECT_EQ(answers, "none none none ");
    RunFrames(2);
    // Three answers came within the calls themselves. The other two, for disc and broken, may
    // arrive in either order, so just the length is compared.
    EXPECT_EQ(answers.size(), std::string("none none none none disc ").size()) << answers;
    EXPECT_TRUE(store.IsAlreadyLoaded("disc"));

    Application::EventLowMemory()();
    EXPECT_FALSE(store.IsAlreadyLoaded("disc"));
    EXPECT_TRUE(store.IsAlreadyLoaded("picture"));
}

TEST_F(OpenBookTest, KeepsItsButtonsOutOfANotch) {
    const auto getPlace = [](const char* name) {
        return Book::Instance->GetObject().FindBelow(name)->GetRect().GetPosition().x;
    };
    Device::Get().SetScreen({2048, 1152}, {88, 40, 0, 0});
    Device::Get().platform = Device::Platform::Android;
    RunFrames(3);
    // The insets add to the margin of 96: 96 + 88 = 184 on the left and 2048 - 96 - 40 = 1912 on
    // the right.
    EXPECT_FLOAT_EQ(getPlace("Previous"), 96 + 88);
    EXPECT_FLOAT_EQ(getPlace("Next"), 2048 - 96 - 40);
    Device::Get().platform = Device::Platform::Linux;
}

TEST_F(OpenBookTest, FitsScreensThatAreTooLow) {
    struct Case {
        Vec2 screen;
        float scale;
    };
    // The 0.89 fits the ratio of the shapes: 1000 / 2000 = 0.5 against 1080 / 1920 = 0.5625 gives
    // 0.889.
    for (const Case& each : {Case{{2048, 1536}, 1}, Case{{1920, 1080}, 1}, Case{{2000, 1000}, 0.89f}}) {
        Device::Get().SetScreen(each.screen);
        RunFrames(2);
        EXPECT_FLOAT_EQ(Book::Instance->GetPageScale(), each.scale);
    }
    // Both are exact halves, 12.5 and 37.5 hundredths, and go to the even neighbour.
    EXPECT_FLOAT_EQ(Book::Round(0.125f, 2), 0.12f);
    EXPECT_FLOAT_EQ(Book::Round(0.375f, 2), 0.38f);
}
