/*
 * Plays small books written in the tests through the whole reader and checks where the reader ends
 * up. Open loads a book, Run lets its pages play, and the controls are called directly in place of
 * clicks. The fixture listens for the end of the book, while FindResult looks for the window that
 * follows a game. Narration and page turning are global settings, so tests change them before Open
 * and they have to be put back afterwards.
 */
#include "book_runtime/BookTest.h"
#include "book_runtime/game_base/Game.h"
#include "book_runtime/player/BookSettings.h"
#include "media/Microphone.h"
#include "reader/controls/BookController.h"
#include "reader/games/GameResult.h"
#include "screens/framework/navigation/PresenterNavigator.h"

namespace {

// Books in the reader with all of its controls. Nobody is signed in, so nobody's voice may be recorded.
class WayThroughBookTest : public BookTest {
protected:
    // The scene and the book screen must be up before Book::Instance can be subscribed to.
    WayThroughBookTest() {
        Scene::Load("app");
        RunFrames(1);
        PresenterNavigator::OpenScreen("Book");
        Book::Instance->EventBookEnded.Add(mSubscriber, [this](bool isFinished) { hasEnded = isFinished; });
        BookSettings::SetOriginalValuesLoaded(true);
    }
    // These settings outlive the test, so they are restored before the scene is cleared.
    ~WayThroughBookTest() override {
        BookSettings::SetNarration(true);
        BookSettings::SetTurnPage(true);
        BookSettings::SetOriginalValuesLoaded(false);
        Scene::Clear();
    }

    // It has no task to be read first.
    static std::string WriteGame(const std::string& more = "") {
        return "<page gametype='draganddrop' gamedata='{}' " + more + "/>";
    }
    static BookController& Controls() { return *BookController::Instance; }
    static GameResult* FindResult() {
        auto* window =
            PresenterNavigator::GetPresenterScreen("GameResultWindow")->GetObject().Get<GameResult>();
        // The window object exists even when closed; only a running one counts as a result.
        return window->IsRunning() ? window : nullptr;
    }
    static int GetPage() { return Book::Instance->GetPageIndex(); }

    // Holds what the last end event reported. Tests that open several books must reset it for
    // each.
    bool hasEnded = false;

private:
    Subscriber mSubscriber;
};

TEST_F(WayThroughBookTest, NoWayLeadsToAPageToRecordWithoutLeave) {
    const std::string record = "<page gametype='voicerecording' gamedata='{}'/>";
    const std::string story = "<page guid='story' length='0.5'/>";
    // Each way starts on the story page. The last one does nothing but wait: the page takes 0.5
    // seconds, so it turns by itself within the second.
    const std::pair<const char*, void (*)()> ways[] = {
        {"arrow", [] { Controls().OnNextClicked(); }},
        {"list", [] { Controls().LoadPage(2); }},
        {"action", [] { Book::Instance->JumpToPage("next"); }},
        {"result", [] { Book::Instance->GoOnAfterGame(); }},
        {"own end", [] { Run(1); }},
    };
    for (const auto& [name, go] : ways) {
        hasEnded = false;
        // Pages 0, 2, 3 and 5 need a recording, which leaves only 1 and 4 to be opened. The book
        // must start on 1, and each way must pass over 2 and 3, even those that name page 2
        // outright.
        Open(record + story + "<page guid='next' gametype='voicerecording' gamedata='{}'/>" + record +
             "<page/>" + record);
        EXPECT_EQ(GetPage(), 1) << name;
        // Page 0 can't be opened, so page 1 has to count as the first.
        EXPECT_TRUE(Book::Instance->IsFirstPage(1));
        go();
        WaitForPage();
        EXPECT_EQ(GetPage(), 4) << name;
        Controls().OnPrevClicked();
        EXPECT_EQ(GetPage(), 1) << name;
        WaitForPage();
        Controls().LoadPage(4);
        WaitForPage();
        EXPECT_FALSE(hasEnded) << name;
        const auto visited = Book::Instance->GetReadData().pagesVisited;
        EXPECT_EQ(visited.size(), 5u) << name;
        // Only a recording page follows, so going on from page 4 ends the book.
        Controls().OnNextClicked();
        EXPECT_TRUE(hasEnded) << name;
    }
}

TEST_F(WayThroughBookTest, TheWayBackFromTheFirstPageReadsItAgain) {
    // Otherwise the book would move to page 1 after half a second and the finished first page
    // could not be seen.
    BookSettings::SetTurnPage(false);
    Open("<page length='0.5'/><page/>");
    Run(1);
    EXPECT_TRUE(Book::Instance->GetCurrentPage()->IsFinished());
    Controls().OnPrevClicked();
    EXPECT_FALSE(Book::Instance->GetCurrentPage()->IsFinished());
    EXPECT_EQ(GetPage(), 0);
}

TEST_F(WayThroughBookTest, APauseOnlyPutsOffAResult) {
    Open(WriteGame() + "<page/>");
    // The pause comes once after the game is over but before its result appears, and once before
    // the game is over. Neither may lose the result: nothing shows for five seconds, and it
    // arrives within two of resuming.
    for (const bool isPausedFirst : {false, true}) {
        if (isPausedFirst) Controls().OnPauseClicked();
        Book::Instance->GetCurrentPage()->GetGame()->GameOver(true);
        Run(0.5f);
        if (!isPausedFirst) Controls().OnPauseClicked();
        Run(5);
        EXPECT_FALSE(FindResult());
        Controls().OnResumeClicked();
        Run(2);
        ASSERT_TRUE(FindResult());
        FindResult()->Hide();
        Run(1);
        EXPECT_EQ(GetPage(), 1);
        // Back to the game, since closing the result has moved the book on to page 1.
        Book::Instance->LoadPage(0);
        WaitForPage();
    }
}

// The book is held only when narration is on and the voice can be found. With an unknown resource
// there would be no end of speech to wait for, so the game starts at once.
TEST_F(WayThroughBookTest, AGameWaitsWhileItsTaskIsOnlySpoken) {
    const std::tuple<bool, const char*, bool> cases[] = {
        {true, "sound", true}, {false, "sound", false}, {true, "unknown", false}};
    for (const auto& [isNarrated, voice, waits] : cases) {
        BookSettings::SetGameNarration(isNarrated);
        Open(std::string("<page gametype='draganddrop' gamedata='{}' gamefxdesc='task'><effects>") +
             "<effect guid='task' resource='" + voice + "'/></effects></page>");
        EXPECT_EQ(Book::Instance->IsPaused(), waits) << voice;
    }
    // The fixture's destructor does not restore this setting.
    BookSettings::SetGameNarration(true);
}

TEST_F(WayThroughBookTest, AScoreIsSeenUnlessTheBookHidesIt) {
    for (const bool isSeen : {true, false}) {
        Open(WriteGame(isSeen ? "" : "gameoverlay='false'"));
        // Called directly, so the display can be checked without playing for points.
        Book::Instance->GetCurrentPage()->GetGame()->OnScoreChanged();
        EXPECT_EQ(Controls().GetObject().FindBelow("GameScore")->IsActive(), isSeen);
    }
}

TEST_F(WayThroughBookTest, ALastPageEndsTheBookWhenNothingIsLeftToDo) {
    struct Case {
        std::string page;
        bool isNarrated;
        // Whether the book ends within the 12 seconds of Run below, with nobody touching it.
        bool endsByItself;
    };
    const std::string sound = "<effects><effect guid='voice' resource='sound' loop='true'/></effects>";
    // An empty page ends the book only when narrated; without narration the reader decides when to
    // go on. A 60-second page is still playing after 12 seconds, and a game holds the book until
    // it is over.
    const Case cases[] = {{"<page/>", true, true},
                          {"<page/>", false, false},
                          {"<page length='60' narration='voice'>" + sound + "</page>", true, false},
                          {WriteGame(), true, false},
                          {WriteGame(), false, false}};
    for (const Case& each : cases) {
        const std::string name = each.page + (each.isNarrated ? " narrated" : "");
        BookSettings::SetNarration(each.isNarrated);
        hasEnded = false;
        Open(each.page);
        Run(12);
        EXPECT_EQ(hasEnded, each.endsByItself) << name;
        Page* page = Book::Instance->GetCurrentPage();
        // After the end there may be no current page, so the pointer is tested before HasGame.
        if (!page || !page->HasGame()) continue;
        // Even a lost game shows its result, and closing that ends the book.
        page->GetGame()->GameOver(false);
        Run(2);
        ASSERT_TRUE(FindResult()) << name;
        FindResult()->Hide();
        Run(1);
        EXPECT_TRUE(hasEnded) << name;
    }
}

}  // namespace
