#include "BookTest.h"

// Touches on a layer "cat" in the middle of the page, 100 pixels wide and high, and a layer "bed" 300 to the
// right.
class LayerInteractionTest : public BookTest {
protected:
    void OpenCat(const std::string& attributes) {
        OpenLayers(
            "<layer guid='bed' type='1'><resources><string>picture</string></resources><position x='300'/>"
            "<variables><Variable name='color' value='#FFFFFF'/></variables></layer>"
            "<layer guid='cat' type='1' " +
            attributes + "><resources><string>picture</string></resources></layer>");
        Layer& cat = Get("cat");
        const std::pair<Layer::LayerCallback*, const char*> all[] = {
            {&cat.EventPointerDown, "down "},   {&cat.EventPointerUp, "up "},
            {&cat.EventPressed, "pressed "},    {&cat.EventHoldStart, "hold "},
            {&cat.EventHoldEnd, "let go "},     {&cat.EventDragStart, "drag "},
            {&cat.EventDragSuccess, "landed "}, {&cat.EventDragFailed, "missed "},
            {&cat.EventDragEnd, "dropped "}};
        for (const auto& [event, name] : all) {
            event->Add(mSubscriber, [this, name = name](Layer*) { mEvents += name; });
        }
        middle = cat.GetPosition();
        WaitForTouches();
    }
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

TEST_F(LayerInteractionTest, ADragLandsOnItsTargetOrGoesBack) {
    OpenCat("interacttype='3' target='bed'");
    const Vec2 corner = middle + Vec2{40, 40};
    const auto drag = [&](Vec2 way) {
        const Vec2 start = corner + Vec2{20, 0};
        Press(corner);
        Move(start);
        Move(start + way);
        Release();
    };
    drag({100, 200});
    EXPECT_EQ(TakeEvents(), "down drag up missed dropped ");
    EXPECT_EQ(Get("cat").GetPosition(), middle);

    drag({340, 0});  // the finger is past the bed, the cat is on it
    EXPECT_EQ(TakeEvents(), "down drag up landed dropped ");
    EXPECT_FALSE(Get("cat").IsInteractionEnabled());
    Get("bed").SetLocalPosition({-50, 70});
    RunFrames(1);
    EXPECT_EQ(Get("cat").GetPosition(), Get("bed").GetPosition());

    Book::Instance->GetCurrentPage()->Stop(false);
    EXPECT_EQ(Get("cat").GetPosition(), middle);
    EXPECT_FALSE(Get("cat").IsInteractSuccessful());
}
