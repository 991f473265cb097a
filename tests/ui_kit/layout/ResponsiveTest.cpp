/*
 * Checks what depends on the shape of the screen or on what covers it: the limit between phone and
 * tablet, values and parents that differ on phones, safe areas, ratio ranges and the keyboard.
 * Most tests go back and forth between states, because the typical mistake is a change that is
 * applied twice or not undone. Where the shape matters from the start, the screen is set before
 * the scene is loaded.
 */
#include "LayoutKitTest.h"
#include "book_runtime/screen_fit/UIScaler.h"
#include "screens/layout/Mobile.h"
#include "screens/layout/MobileLayoutMain.h"
#include "ui/Keys.h"
#include "ui/Pointer.h"

using ResponsiveTest = LayoutKitTest;

TEST_F(ResponsiveTest, PhonesBeginAtSixteenToNine) {
    // The limit lies at a ratio of 1.775, slightly below 16:9 (1.778), and belongs to the phones:
    // 355x200 and 1775x1000 hit it exactly, while 1774x1000 below just misses it. A height of zero
    // has to count as no phone.
    for (const Vec2 size : {Vec2{1920, 1080}, {854, 480}, {2400, 1080}, {355, 200}, {1775, 1000}}) {
        Device::Get().SetScreen(size);
        EXPECT_TRUE(Mobile::IsMobile()) << size.x;
    }
    for (const Vec2 size : {Vec2{1920, 1200}, {1024, 600}, {1080, 1920}, {1774, 1000}, {100, 0}}) {
        Device::Get().SetScreen(size);
        EXPECT_FALSE(Mobile::IsMobile()) << size.x;
    }
}

TEST_F(ResponsiveTest, ARefreshConcernsOneScreenHiddenOrNot) {
    Device::Get().SetScreen(phone);
    Load(R"(<object name="A" active="false"><TestDebug/><object name="BarA" phone.active="false"/></object>
            <object name="B"><TestDebug/><object name="BarB" phone.active="false"/></object>
            <object name="Second"><MobileLayoutMain/></object>)");
    // A second layout manager does not stay: the object that carries it is gone after loading.
    EXPECT_FALSE(Find("Canvas").FindChild("Second"));
    // The border of 10 counts on both sides, which leaves 2028 x 1004 of 2048 x 1024.
    EXPECT_EQ(UIScaler::Instance->GetBookCleanArea(), phone - (Vec2{20, 20}));

    // Both bars are switched on against their phone value, so the refresh of A has something to
    // undo and B shows whether it went too far. A itself is inactive and must be refreshed all the
    // same.
    Find("BarA").SetActive(true);
    Find("BarB").SetActive(true);
    log.clear();
    MobileLayoutMain::RefreshLayout(&Find("A"));
    EXPECT_EQ(log, "Mobile Layout refreshed:A\n");
    EXPECT_FALSE(Find("BarA").IsActive());
    EXPECT_TRUE(Find("BarB").IsActive());

    // No value is written for tablets, so there a refresh leaves alone what a presenter has hidden.
    Resize(tablet);
    // The change of shape, unlike a refresh, does bring back the bar that the phone value had
    // switched off.
    EXPECT_TRUE(Find("BarA").IsActive());
    Find("BarA").SetActive(false);
    MobileLayoutMain::RefreshLayout(&Find("A"));
    EXPECT_FALSE(Find("BarA").IsActive());
}

TEST_F(ResponsiveTest, AnObjectChangesItsParentWithoutDrifting) {
    Load(R"(<object name="Header" position="0 600">
              <object name="Name" position="5 6"><MobileParent mobileParent="Menu" mobileOrder="0"/></object>
              <object name="Last"><MobileParent mobileOrder="0"/></object>
            </object>
            <object name="Menu" position="-500 0"><object/></object>)");
    // The second round would show an offset or a child order that shifts a little with each change
    // of parent.
    for (int turn = 0; turn < 2; ++turn) {
        Resize(phone);
        EXPECT_EQ(Find("Menu").GetChild(0).GetName(), "Name");
        // Without a mobileParent the object stays where it is, even though it has a mobileOrder.
        EXPECT_EQ(Find("Last").GetParent(), &Find("Header"));
        Resize(tablet);
        EXPECT_EQ(Find("Header").GetChild(0).GetName(), "Name");
        EXPECT_EQ(GetPosition("Name"), (Vec2{5, 6}));
    }
}

TEST_F(ResponsiveTest, SafeAreaMarginsNeverAddUp) {
    // Set before loading; the fixture puts the whole device back, so other tests do not see this
    // platform.
    Device::Get().platform = Device::Platform::Android;
    // Stretched over its parent, a size of -20 means an inset of 10 on each side.
    Load("<object name='Safe' anchor='0 0 1 1' size='-20 -20'><SafeAreaAdjuster top='false'/></object>");
    for (const Margins notch : {Margins{80, 0, 30, 0}, Margins{0, 80, 30, 0}}) {
        Device::Get().SetScreen(tablet, notch);
        RunFrames(1);
        // Expected is the inset of 10 plus the margin of the current notch alone, so anything left
        // over from the first round would fail the second. The vertical offsets stay at 10 in
        // both.
        EXPECT_EQ(Find("Safe").GetRect().GetOffsetMin(), (Vec2{10 + notch.left, 10}));
        EXPECT_EQ(Find("Safe").GetRect().GetOffsetMax(), (Vec2{-10 - notch.right, -10}));
    }
}

TEST_F(ResponsiveTest, RatioRangeIncludesItsBounds) {
    Load(
        "<object name='In'><ScreenRatioVisibility visibilityMinMax='1.5 1.8' "
        "targetFalse='Out'/></object><object name='Out'/>");
    // With a height of 1000 the ratios are 1.4, 1.5, 1.8 and 1.801. The first one hides the object
    // that carries the component, so the second also proves that it still reacts while inactive.
    for (const auto& [width, isInside] :
         {std::pair{1400.0f, false}, {1500, true}, {1800, true}, {1801, false}}) {
        Resize({width, 1000});
        EXPECT_EQ(Find("In").IsActive(), isInside) << width;
        EXPECT_EQ(Find("Out").IsActive(), !isInside) << width;
    }
}

TEST_F(ResponsiveTest, AFormIsLiftedToItsFocusedFieldAndAlwaysComesDown) {
    Load(R"(<object name="Other" size="800 1000"><KeyboardPositioner/></object>
            <object name="Form" size="800 1000"><KeyboardPositioner/>
              <object name="Name" position="0 150"/>
              <object name="Mail" position="0 -150"><KeyboardPositionerPaddingMobile paddingTopTablet="100"/></object>
            </object>)");
    // Moves the focus, sets the keyboard and gives the form three frames to arrive before its
    // height is read.
    const auto type = [](const char* field, bool hasKeyboard) {
        Keys::SetFocus(&Find(field));
        Device::Get().isKeyboardShown = hasKeyboard;
        RunFrames(3);
        return GetPosition("Form").y;
    };
    // Mail lies 300 lower than Name, so the lift grows from 300 to 600. A padding is taken off it:
    // 45 for Name, and for Mail the 100 that it sets itself.
    EXPECT_EQ(type("Name", true), 300 - 45);
    // A touch held outside the fields must not keep the form from following the focus.
    Pointer::Press({1, 1}, 1);
    RunFrames(1);
    EXPECT_EQ(type("Mail", true), 600 - 100);
    Pointer::Release(1);
    // This form has a positioner too, but the focused field is not inside it.
    EXPECT_EQ(GetPosition("Other").y, 0);
    EXPECT_EQ(type("Mail", false), 0);

    type("Name", true);
    // Hiding puts the form down at once, with no frame run. If it stayed lifted, the next lift
    // could start from the wrong height and miss the 255 expected at the end.
    Find("Form").SetActive(false);
    EXPECT_EQ(GetPosition("Form").y, 0);
    RunFrames(1);
    Find("Form").SetActive(true);
    EXPECT_EQ(type("Name", true), 300 - 45);
}

TEST_F(ResponsiveTest, APreviewShowsEitherShapeWhateverTheWindow) {
    Load("<object name='Card' position='0 10' phone.position='0 20'><MobileQuickView/></object>");
    // The screen keeps its tablet shape throughout, so the phone position can come only from the
    // message.
    Find("Card").Send("ApplyMobileView");
    EXPECT_EQ(GetPosition("Card").y, 20);
    Find("Card").Send("ApplyTabletView");
    EXPECT_EQ(GetPosition("Card").y, 10);
}
