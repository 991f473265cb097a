/*
 * Checks a row of panels that comes to rest on one panel after a swipe, a tap on a dot or a call.
 * The fixture's callbacks write short words into heard, so a test can compare the order of the
 * events as text. Sliding takes time, so the tests run 30 frames before they look at where a panel
 * has come to rest.
 */
#include "ui/ScrollSnap.h"

#include "TouchTest.h"
#include "ui/Button.h"
#include "ui/Toggle.h"

namespace {

// Four panels in a view of 400 by 200, with a dot for each above it.
class ScrollSnapTest : public TouchTest {
protected:
    ScrollSnapTest() {
        snap.SetContent(&Add("content", window).GetRect());
        SceneObject& dots = Add("dots", root);
        snap.SetPagination(&dots);
        for (int i = 0; i < 4; ++i) {
            snap.AddPanel(Add("panel", root), i);
            // The dot is placed on the root first and keeps its place on the screen when it moves
            // below dots.
            AddPlate("dot", root, {float(i) * 50, 300, 40, 40})
                .Add<Toggle>()
                .GetObject()
                .SetParent(dots, true);
        }
        snap.onPanelSelecting.Add(snap, [this] { heard += "held "; });
        snap.onPanelSelected.Add(snap, [this] { heard += "freed "; });
        snap.onPanelChanging.Add(snap, [this] { heard += "leaving "; });
        snap.onPanelChanged.Add(snap, [this] { heard += "there "; });
        Frames();
    }

    Rect GetPlace(std::size_t panel) const { return snap.GetPanels()[panel]->GetRect().GetScreenRect(); }
    static void Swipe(float way, int restingFrames) {
        Press({200, 100});
        Move({200 + way / 2, 100});
        Move({200 + way, 100});
        // Resting before the release takes the speed out of the swipe, so the distance alone
        // decides.
        Frames(restingFrames);
        Release();
        Frames(30);
    }

    SceneObject& window = AddPlate("window", root, {0, 0, 400, 200});
    ScrollSnap& snap = window.Add<ScrollSnap>();
    std::string heard;
};

}  // namespace

TEST_F(ScrollSnapTest, RestsOnThePanelThatASwipeAsksFor) {
    const struct {
        int from;
        float way;
        int restingFrames;
        int to;
    } cases[] = {{1, -60, 0, 2},  {1, 60, 0, 0},  {1, -60, 9, 1},
                 {1, -260, 9, 2}, {0, 150, 0, 0}, {3, -150, 0, 3}};
    // A quick swipe of 60 is enough for the next panel. After a rest the nearest panel wins: 60 of
    // 400 goes back, 260 goes on. At both ends the row returns to where it was, and no change is
    // reported.
    for (const auto& [from, way, restingFrames, to] : cases) {
        snap.SetTargetPanel(from);
        // Choosing the start panel may already have been reported, and that isn't part of the
        // swipe.
        heard.clear();
        Swipe(way, restingFrames);
        EXPECT_EQ(snap.GetCurrentPanel(), to) << from << " " << way;
        EXPECT_TRUE(IsNear(GetPlace(std::size_t(to)), {0, 0, 400, 200}));
        EXPECT_EQ(heard, from == to ? "held freed " : "held leaving freed there ");
    }
}

TEST_F(ScrollSnapTest, AFingerOnAButtonHoldsTheRowToo) {
    // The button lies on the panel and takes the press itself, but the row must still hear of it.
    AddPlate("button", *snap.GetPanels()[0], {0, 0, 400, 200}).Add<Button>();
    Press({200, 100});
    Frames(2);
    EXPECT_EQ(heard, "held ");
    Release();
    Frames();
    EXPECT_EQ(heard, "held freed ");
}

TEST_F(ScrollSnapTest, AnEndlessRowGoesRoundTheShortWay) {
    snap.isEndless = true;
    snap.GoToPreviousPanel();
    Frames(2);
    EXPECT_EQ(snap.GetTargetPanel(), 3);
    EXPECT_EQ(snap.GetCurrentPanel(), 0);
    // Panel 3 comes in from the left, instead of the row running past all the others.
    EXPECT_LT(GetPlace(3).x, 0);
    Frames(30);
    Swipe(-60, 0);
    EXPECT_EQ(snap.GetCurrentPanel(), 0);
}

TEST_F(ScrollSnapTest, DotsShowAndChooseThePanelAlsoWhenPanelsGo) {
    const auto dots = snap.GetPagination()->GetAllBelow<Toggle>();
    Tap({170, 320});
    Frames(30);
    EXPECT_EQ(snap.GetCurrentPanel(), 3);
    EXPECT_FALSE(dots[0]->IsOn());
    snap.GetPanels()[0]->Destroy();
    window.GetRect().SetSizeDelta({300, 200});
    Frames();
    // Without the first panel the last one moves from index 3 to 2, and the dots must follow.
    EXPECT_TRUE(dots[2]->IsOn());
    EXPECT_TRUE(IsNear(GetPlace(2), {0, 0, 300, 200}));
    snap.Reset();
    // Reset shows the first panel at once, with no frame in between.
    EXPECT_TRUE(IsNear(GetPlace(0), {0, 0, 300, 200}));
}
