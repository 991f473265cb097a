/*
 * Turns the pages of small books written as XML and checks which page is left, where it stands and
 * whether the loading screen is gone. A test opens a book through the fixture, asks the shared
 * Book::Instance for a page and then runs frames, because a turn is finished over several of them.
 * What is left is searched below "PageRoot", so a page that a given-up turn leaves there shows up
 * as well. A test that opens one book after another resets the first before it opens the next.
 */
#include "BookTest.h"
#include "base/Clock.h"
#include "base/MediaMemory.h"
#include "book_runtime/player/BookWrapper.h"
#include "book_runtime/player/PageView.h"
#include "book_runtime/player/ResourceHandler.h"
#include "draw/Image.h"
#include "scene/SceneObject.h"
#include "ui/Button.h"

// Turning pages faster than they load, and pages that hold what can't be shown.
class PageTurnTest : public BookTest {
protected:
    static std::vector<Page*> FindPages() { return Root().GetAllBelow<Page>(); }
    static SceneObject& Root() { return *Book::Instance->GetObject().FindBelow("PageRoot"); }

    // The turns below count from 0, so 'one' is page 0 and 'four' is page 3. Pages 1 and 2 name a
    // loading picture, pages 0 and 3 don't, which lets a test choose whether a turn has to wait
    // for one.
    static constexpr const char* pages =
        "<page name='one'/><page name='two' loadingscreen='picture'><layers><layer type='1'><resources>"
        "<string>picture</string></resources></layer></layers></page><page name='three' "
        "loadingscreen='picture'/>"
        "<page name='four'/>";
};

TEST_F(PageTurnTest, KeepsOnlyThePageThatWasAskedForLast) {
    struct Case {
        const char* name;
        std::vector<int> turns;
        int framesBetween;
    };
    // With 0 frames between them all the turns are asked for within one frame. With 4 each turn is
    // under way when the next one replaces it, and {1, 0} ends on the page the book was opened
    // with.
    const Case cases[] = {{"at once", {1, 2, 3, 2}, 0},
                          {"while the loading picture is read", {1, 2}, 1},
                          {"in the middle of the motion", {1, 2, 0, 3}, 4},
                          {"back to where it was", {1, 0}, 0}};
    for (const Case& each : cases) {
        Open(pages);
        for (const int page : each.turns) {
            Book::Instance->LoadPage(page);
            // The button has to be locked as soon as LoadPage returns, before a frame has run. It
            // is open again once the last turn is over.
            EXPECT_FALSE(Book::Instance->GetObject().FindBelow("Next")->Get<Button>()->IsInteractable());
            for (int i = 0; i < each.framesBetween; ++i) FrameLoop::RunFrame(frame);
        }
        Page& page = WaitForPage();
        // Ten more frames give a turn that was replaced the time to bring in its page late, before
        // the pages are counted.
        RunFrames(10);
        EXPECT_EQ(FindPages(), std::vector{&page}) << each.name;
        EXPECT_EQ(page.GetPageNumber(), each.turns.back()) << each.name;
        // The page must rest exactly on the root, with nothing left of the offset that the motion
        // gave it.
        EXPECT_EQ(page.GetRect().GetPosition(), Root().GetRect().GetPosition()) << each.name;
        EXPECT_FALSE(Root().FindBelow("LoadingScreen")->IsActiveInTree()) << each.name;
        EXPECT_TRUE(Book::Instance->GetObject().FindBelow("Next")->Get<Button>()->IsInteractable());
        Book::Instance->Reset();
        RunFrames(1);
    }
    // The message is evaluated only when the check fails, so errors[0] isn't read from an empty
    // list.
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(PageTurnTest, AHeavyPageGetsTheMemoryOfTheOneBefore) {
    const auto writePage = [](const std::string& picture) {
        // The layer has the same guid on both pages, so Get("it") can be asked before and after
        // the turn.
        return "<page><layers><layer guid='it' type='1'><resources><string>" + picture +
               "</string></resources></layer></layers></page>";
    };
    const auto getWidth = [] { return Get("it").GetObject().Get<Image>()->GetSprite()->texture->GetWidth(); };
    Open(writePage("disc") + writePage("another disc"));
    // Both guids lead to the same file. The second page's picture therefore has the same width as
    // the first one's, and the two widths can be compared.
    const auto another = std::make_shared<Xml::Resource>();
    another->guid = "another disc";
    another->path = "disc";
    ResourceHandler::Instance->Add(another);
    const int width = getWidth();
    // Four bytes for each pixel of a square picture: a width of 100 makes 40000 bytes.
    const std::size_t bytes = std::size_t(width * width * 4);
    // All but five and a half pictures' worth is taken: with 40000 bytes each, 220000 stay. The
    // first page's picture is already loaded, so the next one reaches six only with the memory
    // that this one gives back. Multiplying before dividing keeps the half.
    const auto others = MediaMemory::Take(MediaMemory::GetLeft() - bytes * 11 / 2);  // six let it be whole
    Book::Instance->ShowNextPage();
    WaitForPage();
    EXPECT_EQ(getWidth(), width);
}

TEST_F(PageTurnTest, TheFirstPageIsThereAtOnce) {
    const auto start = Clock::GetTime();
    Open(pages);
    EXPECT_LT(Clock::GetTime() - start, 0.3f);
    Book::Instance->ShowNextPage();
    WaitForPage();
    // The time still counts from before Open. As opening took less than 0.3 seconds, passing 0.35
    // shows that the turn took time of its own.
    EXPECT_GT(Clock::GetTime() - start, 0.35f);
}

TEST_F(PageTurnTest, AClosedBookHearsNoLateAnswers) {
    Open(pages);
    // Within a frame, so that the turn is over before the loading picture can arrive.
    auto closer = std::make_unique<Subscriber>();
    // Runs when page 3 has loaded: it asks for a page with a loading picture and closes the book
    // in the same call, which leaves that request without a book to answer to.
    Book::Instance->EventPageLoaded.Add(*closer, [](int) {
        Book::Instance->LoadPage(1);
        Book::Instance->Reset();
    });
    Book::Instance->LoadPage(3);
    RunFrames(30);
    // The subscriber goes before the book is opened again, or its handler would close that one
    // too.
    closer.reset();
    EXPECT_FALSE(Root().FindBelow("LoadingScreen")->IsActiveInTree());
    EXPECT_EQ(FindPages(), std::vector<Page*>());
    EXPECT_FALSE(Book::Instance->IsLoadingPage());
    EXPECT_TRUE(errors.empty()) << errors[0];
    Open(pages);
}

TEST_F(PageTurnTest, APagePlaysWithoutWhatIsMissingOrBroken) {
    std::string layers;
    for (const char* type : {"0", "1", "3", "4"}) {
        for (const char* file : {"", "lost", "broken", "outside", "unknown"}) {
            // The file under test stands at places 0, 1 and 5 of the resources, with a good
            // picture at 3 and nothing at 2 and 4. Four types with five files make 20 layers.
            layers += std::string("<layer type='") + type + "'><resources><string>" + file +
                      "</string><string>" + file +
                      "</string><string/><string>picture</string><string/><string>" + file +
                      "</string></resources><variables><Variable name='isarabic' value='true'/>"
                      "<Variable name='arabicmeasures' value='{}'/></variables></layer>";
        }
    }
    layers += "<layer type='5'/><layer type='-1'/><layer type='1' guid='last'/>";
    const Page& page =
        Open("<page narration='voice' loadingscreen='broken'><layers>" + layers +
             "</layers><effects><effect guid='voice' resource='broken'/></effects>"
             "<tracks><track type='9' target='last'/><track type='0' target='nobody'/></tracks></page>");
    // Of the 23 layers written, those of types 5 and -1 are not made. Indexes count the layers
    // that were made, so "last" comes right after the 20 of the loops.
    EXPECT_EQ(page.GetLayers().size(), 21u);
    EXPECT_EQ(page.GetLayerIndex("last"), 20);
}
