/*
 * Runs pages in test time and checks when they finish, what a pause, a hold or a minimized program
 * does to them, and how the narration keeps step. Page time moves while Run steps the frames;
 * touches, pauses, settings and Application events come between the runs. BookSettings outlives a
 * test, so a test that switches page turning or narration off switches it on again before it ends.
 */
#include "BookTest.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/BookSettings.h"
#include "device/Application.h"
#include "media/AudioSource.h"

using PagePlaybackTest = BookTest;

TEST_F(PagePlaybackTest, FinishesWhenItsTimeIsOver) {
    struct Case {
        const char* page;
        float end;  // 0: never
    };
    const std::string sound = "<effects><effect guid='voice' resource='sound'/></effects>";
    const std::string lost = "<effects><effect guid='voice' resource='lost'/></effects>";
    // With a narration the end comes 3 seconds after the length, 2 + 3 = 5, unless hasenddelay is
    // false. A page of length 0 does not finish, so end keeps its 0.
    const Case cases[] = {
        {"length='2' narration='voice'", 5},
        {"length='2' narration='voice' hasenddelay='false'", 2},
        {"length='2'", 2},
        {"length='0' narration='voice'", 0},
    };
    // Otherwise the finished page would be turned, and with no page behind it the book would end.
    BookSettings::SetTurnPage(false);
    for (const Case& each : cases) {
        Page& page = Open(std::string("<page ") + each.page + ">" + sound + "</page>");
        float end = 0;
        const Subscriber subscriber;
        page.EventPageFinished.Add(subscriber, [&] { end = page.GetElapsedTime(); });
        Run(6);
        EXPECT_NEAR(end, each.end, frame) << each.page;
        Book::Instance->Reset();
    }
    // A narration whose sound is missing counts as none: the length stays 2.
    EXPECT_FLOAT_EQ(Open("<page length='2' narration='voice'>" + lost + "</page>").GetLength(), 2);
    BookSettings::SetTurnPage(true);
}

TEST_F(PagePlaybackTest, WaitsOnlyWhileAChildCarriesAFigure) {
    const std::string picture = "<resources><string>picture</string></resources>";
    Page& page = Open("<page length='2'><layers><layer guid='snail' type='1' interacttype='3'>" + picture +
                      "</layer><layer guid='star' type='1' interacttype='1'><position x='500'/>" + picture +
                      "</layer></layers></page>");
    WaitForTouches();
    Press(Get("snail").GetPosition());
    Move(Get("snail").GetPosition() + Vec2{40, 0});
    // Twice the length of the page; the dragged snail holds back its end.
    Run(4);
    EXPECT_FALSE(page.IsFinished());
    Release();
    Press(Get("star").GetPosition());
    Run(0.1f);
    // A finger resting on the star does not count as carrying, so the page finishes although it is
    // still down.
    EXPECT_TRUE(page.IsFinished());
    Release();
}

TEST_F(PagePlaybackTest, StaysAsItStandsAndReactsUnlessItIsTurned) {
    BookSettings::SetTurnPage(false);
    BookSettings::SetNarration(false);
    // The page's own time ends at the same moment as its late sentence, the page three seconds later.
    Page& page = Open(
        "<page length='2' narration='voice'><layers>"
        "<layer guid='cat' type='1' interacttype='1'><resources><string>picture</string></resources><actions>"
        "<LayerAction eventtype='0' actiontype='0' target='mouse'/></actions></layer>"
        "<layer guid='mouse' type='1' startactive='false'/><layer guid='late' type='1' "
        "startactive='false'><position x='500'/></layer>"
        "</layers><effects><effect guid='voice' resource='sound'/></effects><tracks><track type='0' "
        "target='late'><keys><Key start='1' length='1'/></keys></track></tracks></page>");
    Run(7);
    EXPECT_TRUE(page.IsFinished());
    const float read = page.GetElapsedTime();
    // Neither the end of a hold nor the pause below may start a finished page again: the mouse,
    // the late layer and the elapsed time stay as they are.
    Book::Instance->Hold(true);
    Book::Instance->Hold(false);
    EXPECT_FALSE(page.IsNarrationPlaying());
    Tap("cat");
    EXPECT_TRUE(Get("mouse").IsActive());
    Book::Instance->Pause();
    Book::Instance->Resume();
    Run(1);
    EXPECT_TRUE(Get("mouse").IsActive());
    EXPECT_TRUE(Get("late").IsActive());
    EXPECT_EQ(page.GetElapsedTime(), read);

    // Who asks for the narrator hears the page from its beginning.
    BookSettings::SetNarration(true);
    // With narration on, the same pause and resume does start the page again, at time 0 and with
    // late hidden.
    Book::Instance->Pause();
    Book::Instance->Resume();
    EXPECT_EQ(page.GetTime(), 0);
    EXPECT_FALSE(Get("late").IsActive());
    BookSettings::SetTurnPage(true);
}

TEST_F(PagePlaybackTest, StandsStillWhilePausedAndGoesOnWithItsNarration) {
    Page& page = Open(
        "<page length='60' narration='voice'><effects><effect guid='voice' resource='sound'/>"
        "</effects></page>");
    std::string events;
    const Subscriber subscriber;
    const std::pair<Page::Callback*, const char*> all[] = {{&page.EventPagePlay, "play "},
                                                           {&page.EventPagePause, "pause "},
                                                           {&page.EventPageResume, "resume "},
                                                           {&page.EventPageStop, "stop "}};
    // The page is already playing when these are added, so its first start is missing from events.
    for (const auto& [event, name] : all) {
        event->Add(subscriber, [&events, name = name] { events += name; });
    }
    Run(0.5f);
    Book::Instance->Pause();
    const float time = page.GetTime();
    Run(1);
    EXPECT_EQ(page.GetTime(), time);
    EXPECT_FALSE(page.IsNarrationPlaying());

    Book::Instance->Resume();
    Run(0.2f);
    EXPECT_NEAR(page.GetTime(), time + 0.2f, 0.001f);
    auto& source = *page.GetAudioEffect("voice")->GetObject().Get<AudioSource>();
    // The sound has to go on from where the page stands, not from its beginning.
    EXPECT_NEAR(source.GetPosition(), page.GetTime(), 0.1f);

    page.Stop(false);
    EXPECT_FALSE(source.IsPlaying());
    // After a stop, Resume begins the page anew: time 0, and "play " instead of "resume ".
    Book::Instance->Resume();
    EXPECT_EQ(page.GetTime(), 0);
    EXPECT_EQ(events, "pause resume stop play ");
}

TEST_F(PagePlaybackTest, WaitsWhileTheProgramIsMinimized) {
    Open("<page length='60'/><page length='60'/>");
    const auto minimize = [](bool isMinimized) { Application::EventPause()(isMinimized); };
    minimize(true);
    EXPECT_TRUE(Book::Instance->IsPaused());
    minimize(false);
    EXPECT_FALSE(Book::Instance->IsPaused());

    Book::Instance->ShowNextPage();
    // Minimized right after the turn, the next page must wait and begin when the program is back,
    // so the second run leaves it at about one second.
    minimize(true);
    Run(1);
    const Page& next = *Book::Instance->GetCurrentPage();
    EXPECT_FALSE(next.IsPlaying());
    minimize(false);
    Run(1);
    EXPECT_GT(next.GetTime(), 0.9f);

    Book::Instance->Pause();
    minimize(true);
    minimize(false);
    EXPECT_TRUE(Book::Instance->IsPaused());  // as the reader left it

    // The task of a game has been said meanwhile.
    minimize(true);
    // The reader's pause from above still holds here. Resuming the page lifts it, but this takes
    // effect when the program is back.
    Book::Instance->GetCurrentPage()->Resume();
    EXPECT_TRUE(Book::Instance->IsPaused());
    minimize(false);
    EXPECT_FALSE(Book::Instance->IsPaused());
}

TEST_F(PagePlaybackTest, CanCloseItsBookInItsOwnStep) {
    Page& page = Open("<page length='0.5'><layers><layer guid='cat' type='1'/></layers></page>");
    // Turns empty when the page is destroyed, which shows that Reset has removed it.
    const Ref<Page> reference = &page;
    std::string events;
    const Subscriber subscriber;
    Book::Instance->EventBookEnded.Add(subscriber, [&](bool isFinished) {
        events += isFinished ? "finished " : "left ";
        // Closes the book while the step of its page is still on the call stack. The stop comes
        // from this Reset, so it follows "finished " in events.
        Book::Instance->Reset();
    });
    page.EventPageStop.Add(subscriber, [&] { events += "stop "; });
    Run(1);
    EXPECT_EQ(events, "finished stop ");
    EXPECT_FALSE(reference);
    EXPECT_EQ(Book::Instance->GetCurrentPage(), nullptr);
    EXPECT_TRUE(errors.empty()) << errors[0];
}
