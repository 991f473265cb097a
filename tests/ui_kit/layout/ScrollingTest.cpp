/*
 * Checks the parts that follow or steer a scrolling list: bars that stick to its top, a topic bar
 * that slides, a reset and the tuning of its elasticity. LoadList builds a vertical list with a
 * long content, and ScrollTo places that content directly instead of dragging it. Content moves up
 * as it is scrolled, so its y grows, while a bar inside it needs an ever lower y to stay in view.
 */
#include "LayoutKitTest.h"
#include "ui/Pointer.h"
#include "ui/ScrollView.h"
#include "ui/Slider.h"

class ScrollingTest : public LayoutKitTest {
protected:
    // The first text goes inside the content and scrolls with it; the second goes beside the list,
    // under the canvas. Free movement lets a test hold the content beyond its end, as at -40.
    static void LoadList(const std::string& content, const std::string& others = "") {
        Load(
            "<use template='ScrollView' name='List'><ScrollView movement='Free' isHorizontal='false'/>"
            "<object name='Content' size='500 5000'>" +
            content + "</object></use>" + others);
    }
    // Two frames give the bars, and objects that follow a bar, time to catch up.
    static void ScrollTo(float y) {
        Find("Content").GetRect().SetAnchoredPosition({0, y});
        RunFrames(2);
    }
};

TEST_F(ScrollingTest, LibraryBarsRestUnderTheBannerThenStick) {
    LoadList(R"(<object name="Banner"/><object name="Cloud"/>
        <object name="Tabs"><LibraryTabs scrollRect="List" slideshow="Banner" minY="400" padding="50"/></object>
        <object name="Top"><LibraryTabsTop scrollRect="List" slideshow="Banner" minY="600" height="100" topCloud1="Cloud"/></object>)",
             "<object name='Level'><MatchRectPositionY target='Tabs'/></object>");
    struct Case {
        bool hasBanner;
        float scrolled, tabs, top, cloud;
    };
    // Tabs rests at -400 until the scrolled distance plus its padding exceeds that: 300 + 50 does
    // not, 450 + 50 gives -500. Without the banner the resting place is dropped and only the
    // padding remains, -50. While the banner is shown, Cloud gets the scrolled distance plus Top's
    // y, but at most 0: 450 - 500 = -50, and 300 + 0 gives 0.
    for (const Case& each : {Case{true, -40, -400, 0, -40},
                             {true, 300, -400, 0, 0},
                             {true, 450, -500, -500, -50},
                             {true, 600, -650, -700, -100},
                             {false, 0, -50, -100, 0}}) {
        SCOPED_TRACE(each.scrolled);
        Find("Banner").SetActive(each.hasBanner);
        ScrollTo(each.scrolled);
        EXPECT_EQ(GetPosition("Tabs").y, each.tabs);
        EXPECT_EQ(GetPosition("Top").y, each.top);
        EXPECT_EQ(Find("Cloud").GetRect().GetOffsetMin().y, each.cloud);
        // Level lies outside the list, so the two are compared by their position in the scene and
        // not by the anchored one.
        EXPECT_NEAR(Find("Level").GetRect().GetPosition().y, Find("Tabs").GetRect().GetPosition().y, 1);
    }
}

TEST_F(ScrollingTest, ABarSticksToTheViewportWhereverItsParentBegins) {
    LoadList(R"(<object name="Section" anchor="0 1" pivot="0 1" position="0 -300" size="500 2000">
        <object name="Tabs"><LibraryTabs scrollRect="List" minY="-200" padding="24"/></object></object>)");
    // Section begins 300 below the top of the content, so sticking means 300 - scrolled - 24 in
    // its coordinates, but never above the 200 that minY allows. At 0 that would be 276, so 200
    // holds; at 400 it is -124.
    for (const auto& [scrolled, bar] : {std::pair{0.0f, 200.0f}, {300, -24}, {400, -124}}) {
        ScrollTo(scrolled);
        EXPECT_NEAR(GetPosition("Tabs").y, bar, 0.01f) << scrolled;
    }
}

TEST_F(ScrollingTest, ABarIsInItsPlaceInTheFirstFrameAlready) {
    LoadList("<object name='Tabs' active='false'><LibraryTabs scrollRect='List' minY='400'/></object>");
    Find("Tabs").SetActive(true);
    // Read without running a frame: the bar must be placed while it is being activated, or it
    // would show in the wrong spot first.
    EXPECT_EQ(GetPosition("Tabs").y, -400);
}

TEST_F(ScrollingTest, ABarTakesTouchesWhileTheListGlides) {
    LoadList(
        R"(<object name="Tabs" anchor="0.5 1" size="500 100"><LibraryTabs scrollRect="List" padding="100"/>
        <object name="Tab" size="200 100"><Image/><Button onClick='Opened.SetActive(true)'/></object></object>)",
        "<object name='Opened' active='false'/>");
    constexpr int finger = 1;
    for (const int pointer : {finger, Pointer::mouse}) {
        // Taken before the list moves; it stays valid because the bar sticks while the content
        // glides away beneath it.
        const Vec2 place = Find("Tab").GetRect().GetScreenRect().Center();
        Pointer::Move(place, pointer);  // a mouse is there before it presses
        Get<ScrollView>("List").SetVelocity({0, 2000});
        RunFrames(5);
        Pointer::Press(place, pointer);
        RunFrames(1);
        Pointer::Release(pointer);
        RunFrames(1);
        EXPECT_TRUE(Find("Opened").IsActive()) << pointer;
        // Closed again, so that the mouse has to open it by itself in the second round.
        Find("Opened").SetActive(false);
    }
}

TEST_F(ScrollingTest, TheTopicBarSlidesWithTheResultsOnPhonesOnly) {
    LoadList("",
             "<object name='Topics'><SearchMobileTopicVertAutoScroller resultContent='Content' "
             "topics='Topics'/></object>");
    ScrollTo(100);
    EXPECT_EQ(GetPosition("Topics").y, 0);
    Resize(phone);
    // The order matters, because the bar moves by the difference to the last position and stays
    // between 0 and 194. From 100 to 400 it would rise by 300 and stops at 194; back to 300 gives
    // 94, to 100 gives 0, and 150 lifts it by 50 again.
    for (const auto& [scrolled, bar] : {std::pair{400.0f, 194}, {300, 94}, {100, 0}, {150, 50}, {-20, 0}}) {
        ScrollTo(scrolled);
        EXPECT_EQ(GetPosition("Topics").y, bar) << scrolled;
    }
}

TEST_F(ScrollingTest, AResetConcernsOnlyTheDirectionThatScrolls) {
    LoadList("", "<object name='Reset' active='false'><ScrollRectReset scrollRect='List'/></object>");
    // The list scrolls only vertically, so the reset has to leave the sideways offset of -30
    // alone.
    Find("Content").GetRect().SetAnchoredPosition({-30, 700});
    Find("Reset").SetActive(true);
    EXPECT_EQ(GetPosition("Content").x, -30);
    EXPECT_NEAR(GetPosition("Content").y, 0, 0.01);
}

TEST_F(ScrollingTest, TuningLeavesListsThatSnapAlone) {
    LoadList("", R"(<object name="Snap"><ScrollSnap content="Panels"/><object name="Panels"/></object>
        <use template="Slider" name="Knob"><ScrollRectSettings root="Canvas" elasticity="0.5" sliderElasticity="Knob"/></use>)");
    // The slider starts from the elasticity given to the settings; from then on, moving it changes
    // the lists under the root.
    EXPECT_EQ(Get<Slider>("Knob").GetValue(), 0.5f);
    Get<Slider>("Knob").SetValue(0.75f);
    EXPECT_EQ(Get<ScrollView>("List").elasticity, 0.75f);
    // Snap lies under the same root, yet its view has to keep 0.1.
    EXPECT_EQ(Get<ScrollView>("Snap").elasticity, 0.1f);
}
