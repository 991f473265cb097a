/*
 * Checks a screen with three tabs that can be chosen from an animated bar or, on phones, from a
 * menu that slides in. TabHandler holds the shown tab; the bar, the panels and the menu cards have
 * to agree with it, however it was changed. OpenScreen builds the same scene for both tests, so a
 * test that wants the phone shape sets the screen before calling it.
 */
#include "LayoutKitTest.h"
#include "base/Palette.h"
#include "screens/layout/TabHandler.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui_kit/tabs/TabAnimItem.h"
#include "ui_kit/tabs/TabClickCircle.h"
#include "ui_kit/tabs/TabMobilePanel.h"

class TabsTest : public LayoutKitTest {
protected:
    // On its last tab, as the navigator shows a screen before it is activated.
    static void OpenScreen() {
        Load(R"(<object name="Screen" active="false" anchor="0 0 1 1">
            <TabHandler toggles="A; B; C" tabs="Panel0; Panel1; Panel2" resetOnEnable="false"/>
            <TabMobile tabHandler="Screen" menuPanel="Menu" hamburger="MenuButton" selectedColor="sky" unselectedColor="ink"
                       buttonTexts="Card0/Label; Card1/Label; Card2/Label" buttonMarks="Card0/On; Card1/On; Card2/On"/>
            <object name="Panel0"/><object name="Panel1"/><object name="Panel2"/>
            <use template="TabBar">
              <use template="AnimatedTab" name="A"/><use template="AnimatedTab" name="B"/><use template="AnimatedTab" name="C"/>
            </use>
            <use template="SlideInPanel" name="Menu"><object name="Sheet">
              <use template="MenuTab" name="Card0"/><use template="MenuTab" name="Card1" tab="1"/><use template="MenuTab" name="Card2" tab="2"/>
            </object></use>
            <use template="MenuButton"/>
        </object>)");
        Get<TabHandler>("Screen").ShowTab(2);
        Find("Screen").SetActive(true);
        RunFrames(2);
    }
    static float GetX(std::string_view name) { return Find(name).GetRect().GetPosition().x; }
    static std::size_t CountRipples() { return Find("TabBar").GetAllBelow<TabClickCircle>().size(); }
};

TEST_F(TabsTest, TheBarBeginsAtTheShownTabAndFollowsIt) {
    OpenScreen();
    EXPECT_TRUE(Get<TabAnimItem>("C").opened);
    EXPECT_FALSE(Get<TabAnimItem>("A").opened);
    // The tab shown at the start makes a ripple too, which removes itself within a second.
    EXPECT_EQ(CountRipples(), 1u);
    RunFrames(30);
    EXPECT_EQ(CountRipples(), 0u);
    EXPECT_EQ(GetX("Pointer"), GetX("C"));

    // It backs off, passes its target, and heeds another tab only when it has settled.
    Get<TabHandler>("Screen").ShowTab(0);
    RunFrames(2);
    // Asked for while the pointer is still on its way to A, so this choice has to wait.
    Get<TabHandler>("Screen").ShowTab(1);
    std::vector<float> way{GetX("Pointer")};
    for (int frame = 0; frame < 45; ++frame) {
        RunFrames(1);
        way.push_back(GetX("Pointer"));
    }
    // Starting from C it first backs off by 20, then runs 20 past A although B is already chosen,
    // and only then goes to B. The 45 frames, 1.5 seconds, have to cover both trips.
    EXPECT_EQ(std::ranges::max(way), GetX("C") + 20);
    EXPECT_EQ(std::ranges::min(way), GetX("A") - 20);
    EXPECT_EQ(way.back(), GetX("B"));
    EXPECT_FALSE(Get<TabAnimItem>("C").opened);
}

TEST_F(TabsTest, ThePhoneMenuOpensChoosesAndOpensAgainAfterItWasHiddenOpen) {
    Device::Get().SetScreen(phone);
    OpenScreen();
    EXPECT_EQ(Get<Text>("Card2/Label").GetColor(), Palette::Find("sky"));
    // Twelve frames, 0.4 seconds, let the panel finish sliding. Button and panel each keep their
    // own opened state, so both are compared after every tap.
    const auto tap = [](std::string_view name) {
        Get<Button>(name).Click();
        RunFrames(12);
        EXPECT_EQ(Get<TabMobileHamburger>("MenuButton").IsOpened(), Get<TabMobilePanel>("Menu").IsOpened());
        return Find("Sheet").IsActiveInTree();
    };
    EXPECT_TRUE(tap("MenuButton"));
    // Choosing a card closes the menu as well as changing the tab.
    EXPECT_FALSE(tap("Card1"));
    EXPECT_TRUE(Find("Panel1").IsActive());
    EXPECT_TRUE(Find("Card1/On").IsActive());
    EXPECT_EQ(Get<Text>("Card2/Label").GetColor(), Palette::Find("ink"));

    EXPECT_TRUE(tap("MenuButton"));
    // Becoming a tablet hides the menu while it is open. Both states have to be reset by that, or
    // the next tap would close a menu nobody sees instead of opening it.
    Resize(tablet);
    Resize(phone);
    EXPECT_FALSE(Find("Sheet").IsActiveInTree());
    EXPECT_TRUE(tap("MenuButton"));
}
