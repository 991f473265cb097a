/*
 * Tries small widgets one at a time, each in a little scene written in the test itself. The usual
 * course is to load the scene, touch or change something, run enough frames for the widget to
 * answer, and read the state of named objects. Several tests go through a table of cases, and
 * where the scene is loaded only once before the loop, a case starts from the state that the last
 * one left.
 */
#include "WidgetTest.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/Keys.h"
#include "ui/ScrollView.h"
#include "ui_kit/widgets/SendEmail.h"
#include "ui_kit/widgets/TriggerEvent.h"

TEST_F(WidgetTest, ATriggerComesAtItsMomentAndAfterItsDelay) {
    // Enabled for a second, disabled for one, and enabled for two.
    const std::pair<std::string, int> cases[] = {
        {"trigger='Start'", 1},   {"trigger='Enable'", 2},
        {"trigger='Disable'", 1}, {"trigger='Enable' delay='2.5'", 1},
        {"trigger='Frame'", 96},  {"trigger='Create' delay='1.5'", 1}};
    // Of the four seconds three are active, so Frame comes 3 * 32 = 96 times. Enable comes twice,
    // as the last SetActive(true) changes nothing. With a delay of 2.5 only the first Enable
    // arrives: the second is at second 2 and would be due at 4.5, after the end.
    for (const auto& [fields, expected] : cases) {
        // It begins inactive so that the subscriber is in place before the object is first
        // enabled.
        Load("<object name='It' active='false'><TriggerEvent " + fields + "/></object>");
        int count = 0;
        const Subscriber subscriber;
        Get<TriggerEvent>("It").OnTriggered.Add(subscriber, [&] { ++count; });
        for (const bool isActive : {true, false, true, true}) Find("It").SetActive(isActive), Run(1);
        EXPECT_EQ(count, expected) << fields;
    }
}

TEST_F(WidgetTest, PanelsHideAtTheTouchesThatTheyShould) {
    const Vec2 outside{10, 10};
    const std::string always = "<HideOnTouch/>", careful = "<HideOnTouch ignoreWhenInside='true'/>",
                      hider = "<ObjectHider/>";
    // Each case gives where the touch begins, where it ends and whether the panel stays. With
    // ignoreWhenInside either end inside keeps the panel, while ObjectHider goes by the beginning
    // alone.
    const std::tuple<std::string, Vec2, Vec2, bool> cases[] = {
        {always, middle, middle, false},  {careful, middle, outside, true},
        {careful, outside, middle, true}, {careful, outside, outside, false},
        {hider, middle, outside, true},   {hider, outside, middle, false}};
    for (const auto& [component, from, to, stays] : cases) {
        Load(
            "<object name='Open' position='300 0'><Image/><Button onClick='Panel.SetActive(true)'/></object>"
            "<object name='Panel' active='false'><Image/>" +
            component + "</object>");
        Tap("Open");
        // The tap that opens the panel must not also count as the touch that hides it.
        EXPECT_TRUE(Find("Panel").IsActive());
        Press(from), Move(to), Release();
        EXPECT_EQ(Find("Panel").IsActive(), stays) << component << from.x << " " << to.x;
    }
}

TEST_F(WidgetTest, ArrowsPushAViewTowardsTheirEndWhileItCanMove) {
    std::string arrows;
    for (const std::string name : {"Left", "Right", "Up", "Down"}) {
        arrows += "<object name='" + name +
                  "'><Button/><ScrollRectButton scrollView='View' speed='2000' direction='" + name +
                  "'/></object>";
    }
    Load(arrows + R"(<object name='View'><Image/><ScrollRectNoDrag content='Content'/>
        <object name='Content' anchor='0 1' pivot='0 1' size='200 200'/></object>)");
    const auto usable = [&] {
        // Gives a push time to reach its end before the arrows are asked which way is still free.
        // The names come in the order of the list, whatever the order of the clicks.
        Run(2);
        std::string names;
        for (const char* name : {"Left", "Right", "Up", "Down"})
            names += Get<Button>(name).IsInteractable() ? name : "";
        return names;
    };
    // A drag to the upper left would uncover the content's right and lower parts and so free Left
    // and Up. That only Right and Down are usable afterwards shows that the view ignored it.
    Press(middle), Move(middle + Vec2{-90, 90}), Move(middle + Vec2{-300, 300}), Release();
    EXPECT_EQ(usable(), "RightDown");
    // Clicked directly, since the arrows are given no positions of their own and a tap could land
    // on another object.
    Get<Button>("Down").Click();
    EXPECT_EQ(usable(), "RightUp");
    Get<Button>("Right").Click();
    EXPECT_EQ(usable(), "LeftUp");
    // Content smaller than the view has nowhere to go, so no arrow is left usable.
    Find("Content").GetRect().SetSize({50, 50});
    EXPECT_EQ(usable(), "");
}

TEST_F(WidgetTest, AnExtraLabelTakesAllButTheFirstWord) {
    Load(
        "<object name='First'><Text/></object><object name='Rest'><Text/><DropdownItemExtraLabel "
        "parentLabel='First'/></object>");
    // The rest keeps the space before it. The first word is taken out wherever it stands, not just
    // at the front: '1 Grade 1' loses both of its ones and leaves ' Grade '.
    for (const auto& [label, first, rest] :
         {std::array{"+44 United Kingdom", "+44", " United Kingdom"}, {"1 Grade 1", "1", " Grade "}}) {
        Get<Text>("First").SetText(label);
        RunFrames(2);
        EXPECT_EQ(Get<Text>("First").GetText(), first);
        EXPECT_EQ(Get<Text>("Rest").GetText(), rest);
    }
}

TEST_F(WidgetTest, OneLanguageIsChosenAndShowsItsOtherLabel) {
    std::string toggles;
    for (const std::string x : {"0", "200"}) {
        toggles += "<object name='At" + x + "' position='" + x +
                   " 0'><Image/><Toggle/><object name='Off'/><object name='On" + x +
                   "'/><LanguageSelector labelNormal='Off' labelSelected='On" + x + "'/></object>";
    }
    Load("<object name='Languages'><ToggleGroup/>" + toggles + "</object>");
    Tap("At0");
    Tap("At200");
    // Both toggles have a child named Off. The one found must belong to At0, which went back to
    // its normal label when At200 was chosen.
    EXPECT_TRUE(Find("Off").IsActive() && Find("On200").IsActive());
    EXPECT_FALSE(Find("On0").IsActive());
}

TEST_F(WidgetTest, EveryFifthClickOpensTheFeedbackScreen) {
    Load(
        "<object name='Secret'><Image/><LoggingButton/></object><object "
        "name='SendFeadback'><PresenterScreen/></object>",
        "<PresenterSourceManager/><PresenterNavigator screenCanvas='Canvas'/>");
    std::string opened;
    for (int i = 0; i < 10; ++i) {
        Tap("Secret");
        RunFrames(3);
        opened += Find("SendFeadback").IsActive() ? 'X' : '.';
        // Closed after each click, so that an X stands for an opening by that very click and not
        // for a screen left open.
        Find("SendFeadback").SetActive(false);
    }
    EXPECT_EQ(opened, "....X....X");
}

TEST_F(WidgetTest, TheExitPanelComesAtTheTopEdgeAndGoesWithTheMouse) {
    Load(
        R"(<object name='Top' anchor='0.5 1' size='400 400'><Image/><ExitPanel panel='Panel' displayed='true'/>
        <object name='Panel'/></object>)");
    // The order matters, because the panel remembers: 1500 does not show it, 1536 is the screen's
    // top edge and does, and 1400 keeps it although it is further from the edge than 1500 was.
    // Only 900, outside the area, hides it.
    for (const auto& [y, isShown] :
         {std::pair{1500.0f, false}, {1536.0f, true}, {1400.0f, true}, {900.0f, false}}) {
        Move({1024, y});
        EXPECT_EQ(Find("Panel").IsActive(), isShown) << y;
    }
}

TEST(SendEmailTest, EscapesTheSubject) {
    // A space becomes %20 and not a plus, a real plus becomes %2B, and the Chinese character is
    // escaped as its three UTF-8 bytes.
    EXPECT_EQ(SendEmail::EscapeURL("Help me+你&"), "Help%20me%2B%E4%BD%A0%26");
}

TEST_F(WidgetTest, AGuestHasNoChildToCount) {
    Load("<object name='Count'><Text/><TextChildCount/></object>");
    EXPECT_EQ(Get<Text>("Count").GetText(), "0 child");
}

TEST_F(WidgetTest, AFieldThatIsShownTakesTheFocusWithItsCaretBehindItsText) {
    Load(R"(<object name='Name' active='false'><InputfieldFixed label='Text'/><RefreshInputField/>
        <object name='Text'><Text/></object></object><object name='Fixer'><InputfieldCaretFixer/></object>)");
    Find("Name").SetActive(true);
    RunFrames(3);
    EXPECT_EQ(Keys::GetFocus(), &Find("Name"));

    Find("Name").SetActive(false);
    RunFrames(1);
    // Puts the caret in the wrong place while the field is hidden, so that showing it has
    // something to mend: the caret must end directly before the text among its siblings.
    Find("Name Input Caret").SetAsLastSibling();
    Find("Name").SetActive(true);
    RunFrames(3);
    EXPECT_EQ(Find("Name Input Caret").GetSiblingIndex() + 1, Find("Text").GetSiblingIndex());
}

TEST_F(WidgetTest, AFrameFollowsTheSizeOfContentThatFitsItsChildren) {
    Load(R"(<object name='Content' active='false'>
        <VerticalLayout/><ContentSizeFitterEx verticalFit='Preferred'/><RebuildLayout onEnable='true'/>
        <object name='Row'><LayoutElement preferredHeight='300'/></object>
    </object><object name='Frame'><AdjustWithOtherObject referenceObject='Content'/></object>)");
    Find("Content").SetActive(true);
    RunFrames(3);
    // No height but the row's 300 is written in the scene, so the frame can have it only by way of
    // the fitted content.
    EXPECT_EQ(Find("Frame").GetRect().GetHeight(), 300);
}
