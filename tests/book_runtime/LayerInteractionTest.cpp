/*
 * Plays a finger on the layers of a page and checks which events they send, whether they count as
 * interacting and where they end up. OpenCat opens the page, ties the cat's events to words that
 * gather in mEvents, stores where the cat began and waits until touches are taken. The tests then
 * press, move and release, by hand or through Tap and Drag. The words from TakeEvents give the
 * order of the events as well.
 */
#include "BookTest.h"

// Touches on a layer "cat" in the middle of the page, 100 pixels wide and high, and a layer "bed" 300 to the
// right.
class LayerInteractionTest : public BookTest {
protected:
    void OpenCat(const std::string& attributes, const std::string& content = "") {
        OpenLayers(
            "<layer guid='bed' type='1'><resources><string>picture</string></resources><position x='300'/>"
            "<variables><Variable name='color' value='#FFFFFF'/></variables></layer>"
            "<layer guid='cat' type='1' " +
            attributes + "><resources><string>picture</string></resources>" + content + "</layer>");
        Layer& cat = Get("cat");
        const std::pair<Layer::LayerCallback*, const char*> all[] = {
            {&cat.EventPointerDown, "down "},   {&cat.EventPointerUp, "up "},
            {&cat.EventPressed, "pressed "},    {&cat.EventHoldStart, "hold "},
            {&cat.EventHoldEnd, "let go "},     {&cat.EventDragStart, "drag "},
            {&cat.EventDragSuccess, "landed "}, {&cat.EventDragFailed, "missed "},
            {&cat.EventDragEnd, "dropped "}};
        for (const auto& [event, name] : all) {
            // The lambda makes its own copy of name, as a structured binding cannot be captured by
            // its bare name before C++20.
            event->Add(mSubscriber, [this, name = name](Layer*) { mEvents += name; });
        }
        middle = cat.GetPosition();
        WaitForTouches();
    }
    // By a corner, whose way begins after a first step to the right.
    void Drag(Vec2 way) {
        // The corner lies 40 from the middle both ways, inside the half width of 50, so the press
        // still hits the cat.
        const Vec2 corner = middle + Vec2{40, 40};
        Press(corner);
        Move(corner + Vec2{20, 0});
        Move(corner + Vec2{20, 0} + way);
        Release();
    }
    // Taking the words empties them, so a check sees just what happened since the last one.
    std::string TakeEvents() { return std::exchange(mEvents, ""); }

    Vec2 middle;

private:
    Subscriber mSubscriber;
    std::string mEvents;
};

TEST_F(LayerInteractionTest, PressesCountUpToTheirLimit) {
    OpenCat("interacttype='1' interactlimit='2'");
    Tap("cat");
    EXPECT_EQ(TakeEvents(), "down up pressed ");
    Press(middle);
    EXPECT_TRUE(Get("cat").IsInteracting());
    // Let go 200 pixels away, the touch is no press, yet it uses up the second of the two
    // interactions: the next tap gives no "pressed " until ResetInteraction starts the count
    // again.
    Move(middle + Vec2{0, 200});
    Release();
    EXPECT_FALSE(Get("cat").IsInteracting());
    EXPECT_EQ(TakeEvents(), "down up ");
    Tap("cat");
    EXPECT_EQ(TakeEvents(), "down up ");
    Get("cat").ResetInteraction();
    Tap("cat");
    EXPECT_EQ(TakeEvents(), "down up pressed ");
}

TEST_F(LayerInteractionTest, AHoldEndsOnceByReleaseOrByLeaving) {
    OpenCat("interacttype='2'");
    Press(middle);
    EXPECT_EQ(TakeEvents(), "down hold ");
    Release();
    EXPECT_EQ(TakeEvents(), "up let go ");
    Press(middle);
    Move(middle + Vec2{0, 200});
    EXPECT_EQ(TakeEvents(), "down hold let go ");
    Release();
    EXPECT_EQ(TakeEvents(), "up ");
}

TEST_F(LayerInteractionTest, APauseEndsWhatATouchHasBegun) {
    // type is the interacttype; start and end are the numbers of the events that set sway going
    // and stop it.
    struct Case {
        const char* type;
        const char* start;
        const char* end;
    };
    for (const Case& each : {Case{"2", "1", "2"}, Case{"3", "3", "4"}, Case{"3", "3", "5"}}) {
        const auto action = [](const std::string& event, const std::string& type) {
            return "<LayerAction eventtype='" + event + "' actiontype='" + type +
                   "' target='cat' value='sway'/>";
        };
        OpenCat("interacttype='" + std::string(each.type) + "'",
                "<actions>" + action(each.start, "16") + action(each.end, "3") +
                    "</actions><animations><animation guid='sway' length='1'/></animations>");
        Press(middle);
        // A step of 30 stays on the cat, so a hold is not ended by leaving, and it is enough to
        // begin a drag.
        Move(middle + Vec2{30, 0});
        EXPECT_TRUE(Get("cat").IsPlayingAnimation()) << each.type;
        Book::Instance->Pause();
        // The finger lifts during the pause. The end event must have come by the time the book
        // goes on, or sway would be left playing.
        Release();
        Book::Instance->Resume();
        EXPECT_FALSE(Get("cat").IsPlayingAnimation()) << each.type;
        Book::Instance->Reset();
    }
}

TEST_F(LayerInteractionTest, ADragLandsOnItsTargetOrGoesBack) {
    OpenCat("interacttype='3' target='bed'");
    Drag({100, 200});
    EXPECT_EQ(TakeEvents(), "down drag up missed dropped ");
    EXPECT_EQ(Get("cat").GetPosition(), middle);

    // The finger ends 40 + 20 + 340 = 400 right of the middle, while the bed, made of the same
    // picture as the cat, ends at 350.
    Drag({340, 0});  // the finger is past the bed, the cat is on it
    EXPECT_EQ(TakeEvents(), "down drag up landed dropped ");
    EXPECT_FALSE(Get("cat").IsInteractionEnabled());
    // A landed piece is tied to its target and follows it in the next frame.
    Get("bed").SetLocalPosition({-50, 70});
    RunFrames(1);
    EXPECT_EQ(Get("cat").GetPosition(), Get("bed").GetPosition());

    // Taking back the success unties the cat, so it stays at (-50, 70) while the bed moves away.
    Get("cat").SetInteractSuccessful(false);
    Get("bed").SetLocalPosition({300, 0});
    RunFrames(1);
    EXPECT_EQ(Get("cat").GetLocalPosition(), Vec2(-50, 70));

    Book::Instance->GetCurrentPage()->Stop(false);
    EXPECT_EQ(Get("cat").GetPosition(), middle);
    EXPECT_FALSE(Get("cat").IsInteractSuccessful());
}

TEST_F(LayerInteractionTest, AMissedPieceCanRestElsewhere) {
    OpenLayers(
        "<layer guid='cat' type='1' interacttype='3'><resources><string>picture</string></resources>"
        "<actions><LayerAction eventtype='5' actiontype='2' target='cat' value='rest'/></actions>"
        "<animations><animation guid='rest'><properties><property type='0'><keys><key value='-200'/></keys>"
        "</property></properties></animation></animations></layer>");
    middle = Get("cat").GetPosition();
    WaitForTouches();
    // Event 5 comes with the miss and plays rest, whose one key puts x at -200. That place must
    // win over the way back to the middle.
    Drag({100, 200});
    EXPECT_EQ(Get("cat").GetLocalPosition(), Vec2(-200, 0));
}

TEST_F(LayerInteractionTest, APieceThatMovesWithoutEndStaysWhereItHasLanded) {
    for (const char* whenLanded :
         {"", "<LayerAction eventtype='6' actiontype='2' target='cat' value='turn'/>"}) {
        OpenCat("interacttype='3' target='bed'",
                std::string("<actions>") + whenLanded +
                    "</actions><animations><animation guid='turn'/><animation guid='swim' length='1'>"
                    "<properties><property type='0'><keys><key value='0'/></keys></property></properties>"
                    "</animation></animations>");
        // swim sets x to 0 as long as it loops, so it would pull the cat off the bed if it still
        // had a say after the landing or after the resume.
        Get("cat").LoopAnimation("swim");
        Drag({280, 0});
        RunFrames(2);
        EXPECT_EQ(Get("cat").GetPosition(), Get("bed").GetPosition()) << whenLanded;
        Book::Instance->GetCurrentPage()->Pause();
        Book::Instance->GetCurrentPage()->Resume();
        RunFrames(1);
        EXPECT_EQ(Get("cat").GetPosition(), Get("bed").GetPosition()) << "after a pause" << whenLanded;
    }
}

TEST_F(LayerInteractionTest, APauseMovesNoPieceButOneThatIsDragged) {
    OpenCat("interacttype='3' target='bed'");
    Layer& cat = Get("cat");
    Page& page = *Book::Instance->GetCurrentPage();
    const auto pauseAndResume = [&] { page.Pause(), RunFrames(2), page.Resume(), RunFrames(1); };

    Drag({300, 0});
    pauseAndResume();
    // The pause sets a landed piece free to be dragged again, but leaves it where it lies.
    EXPECT_TRUE(cat.IsInteractionEnabled());
    EXPECT_EQ(cat.GetPosition(), Get("bed").GetPosition());

    // Games put freed pieces elsewhere.
    cat.SetLocalPosition({200, 0});
    pauseAndResume();
    EXPECT_TRUE(cat.IsInteractionEnabled());
    EXPECT_EQ(cat.GetLocalPosition(), Vec2(200, 0));

    const Vec2 place = cat.GetPosition();
    Press(place), Move(place + Vec2{20, 0}), Move({-500, -500});
    pauseAndResume();
    Release();
    // A drag cut off by the pause goes back to where the page put the cat, not to (200, 0), where
    // it was picked up.
    EXPECT_EQ(cat.GetPosition(), middle);
}

TEST_F(LayerInteractionTest, AWordIsTakenAnywhereInItsRectangle) {
    OpenLayers(
        "<layer guid='word' type='2' interacttype='1'><size x='300' y='300'/><variables>"
        "<Variable name='text' value='cat'/><Variable name='fontsize' value='30'/></variables></layer>");
    WaitForTouches();
    // This is near a corner of the rectangle, whose half width is 150, and far from a short word
    // of size 30.
    Press(Get("word").GetPosition() + Vec2{140, -140});
    EXPECT_TRUE(Get("word").IsInteracting());
    Release();
}
