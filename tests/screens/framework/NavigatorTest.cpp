/*
 * Drives the navigator through openings, returns, redirects, layout changes and tabs, and compares
 * what is visible on the canvas with what the screen stack records. Most tests load the shared
 * screens markup, open screens by name and let frames pass where an animation matters. The sample
 * queries record their runs, which shows whether a step loaded data again or left it alone.
 */
#include "FrameworkTest.h"
#include "device/Device.h"
#include "screens/layout/AnimatedScreen.h"
#include "screens/layout/Mobile.h"
#include "screens/layout/MobileLayoutMain.h"
#include "screens/layout/TabHandler.h"
#include "ui/Button.h"
#include "ui/Keys.h"
#include "ui/RectTransform.h"
#include "ui/TextInput.h"
#include "ui/Toggle.h"

// Never reset, so the expected count of 1 holds only while a single test opens a screen that uses
// CountRuns.
static int saveCount = 0;

namespace Query {
static std::shared_ptr<UIModel> CountRuns() {
    ++saveCount;
    return std::make_shared<UIModel>();
}
REGISTER_REQUEST(CountRuns);
}  // namespace Query

namespace {

using namespace sample;
using Nav = PresenterNavigator;
using Navigator = FrameworkTest;

// Covers the kinds that the navigator treats differently: full screens, windows, a permanent
// window and a modal. Ask alone has a hide clip, which shrinks it to nothing in 0.3 seconds; the
// tests choose their pauses around that length.
const std::string screens = R"(
    <object name="Library"><PresenterScreen/><EmptyPresenter emptySource="Tiles"/></object>
    <object name="Details"><PresenterScreen/></object>
    <object name="Book"><PresenterScreen/></object>
    <object name="Bar"><PresenterScreen type="Window" permanent="true"/></object>
    <object name="Sheet"><PresenterScreen type="Window"/><AnimatedScreen/></object>
    <object name="Menu"><PresenterScreen type="Window"/></object>
    <object name="Ask">
        <PresenterScreen type="Modal"/><AnimatedScreen/>
        <clip name="hide" length="0.3"><track field="scale" keys="0:1 1 0.3:0 0"/></clip>
        <animator>
            <state name="shown"/><state name="hiding" on="hide" from="shown" clip="hide" next="hidden"/>
            <state name="hidden"/>
        </animator>
        <object name="Yes"><Button/></object>
    </object>)";

// Oldest entry first; the last name is the current one.
std::string Stack() {
    std::string names;
    for (const auto& item : Nav::screenStack) names += (names.empty() ? "" : " ") + item.screenName;
    return names;
}

TEST_F(Navigator, HidesWhatTheNewScreenCovers) {
    Load(screens, R"(firstScreen="Library")");
    // The steps build on each other. An unknown name changes nothing, and a modal leaves
    // everything below it in place. A window replaces the earlier window and modal, as Menu does
    // with Sheet and Ask. A full screen also replaces the screen, but Bar stays because it is
    // permanent.
    const std::pair<const char*, const char*> steps[] = {
        {"Nowhere", "Library"},    {"Sheet", "Library Sheet"}, {"Ask", "Library Sheet Ask"},
        {"Menu", "Library Menu"},  {"Bar", "Library Bar"},     {"Ask", "Library Bar Ask"},
        {"Details", "Details Bar"}};
    for (const auto& [name, shown] : steps) {
        Nav::OpenScreen(name);
        // Longer than the 0.3 second hide clip, so a leaving Ask is gone before the comparison.
        Run(0.5f);
        EXPECT_EQ(Shown(), shown) << name;
    }
    // The two questions differ: the active presenter screen is the full screen Details, while
    // IsActiveScreen holds for the window Bar that lies over it.
    EXPECT_EQ(Nav::GetActivePresenterScreen()->GetName(), "Details");
    EXPECT_TRUE(Nav::IsActiveScreen(Get<PresenterScreen>("Bar")));
    EXPECT_FALSE(Nav::IsActiveScreen(Get<PresenterScreen>("Details")));
}

TEST_F(Navigator, AWindowLeavesByItsAnimationUnlessItIsOpenedAgain) {
    Load(screens);
    std::string events;
    auto& window = Get<AnimatedScreen>("Ask");
    window.EventHide.Add(window, [&] { events += "hide "; });
    window.EventDisabled.Add(window, [&] { events += "gone "; });
    // Both pauses end before the 0.3 second clip does, so Ask is still visible when it is opened
    // again: once before any frame of the clip, once in the middle of it.
    for (const float pause : {0.0f, 0.2f}) {
        Nav::OpenScreen("Ask");
        window.Hide();
        // Run(0) would still run one frame, so the case without a pause must skip the call.
        if (pause > 0) Run(pause);
        EXPECT_EQ(Shown(), "Ask");
        Nav::OpenScreen("Ask");
        // Long enough for a hide that was not cancelled to finish. The window must still be there,
        // and at full scale rather than at the size the clip had reached.
        Run(1);
        EXPECT_EQ(Shown(), "Ask");
        EXPECT_EQ(window.GetObject().GetRect().GetScale(), Vec2(1, 1));
    }
    events.clear();
    window.Hide();
    window.Hide();
    Run(1);
    // Each call to Hide is announced, but the window is disabled only once.
    EXPECT_EQ(events, "hide hide gone ");
    EXPECT_EQ(Shown(), "");
}

TEST_F(Navigator, AWindowThatLeavesHearsNoKeys) {
    Load(screens);
    int answers = 0;
    auto& yes = Get<Button>("Yes");
    yes.onClick.Add(yes, [&] { ++answers; });
    // Sets the focus anew each time, so a missing answer cannot come from lost focus. The 0.1
    // seconds it runs are shorter than the hide clip, which means Ask is still on its way out when
    // it is opened again below.
    const auto press = [&] {
        Keys::SetFocus(&yes.GetObject());
        Keys::Press(Key::Enter);
        Keys::Release(Key::Enter);
        Run(0.1f);
    };
    Nav::OpenScreen("Ask");
    press();
    Get<AnimatedScreen>("Ask").Hide();
    press();
    EXPECT_EQ(answers, 1);
    Nav::OpenScreen("Ask");
    press();
    EXPECT_EQ(answers, 2);
}

TEST_F(Navigator, FindsTheWayBack) {
    const Nav::DuplicateTest sameName = [](auto& a, auto& b) { return a.screenName == b.screenName; };
    const Nav::Names both{"Library", "Details"};
    // A way back cuts the stack down to the screen found; if there is none, Book is pushed on top.
    // In the first case the second Details is a duplicate of the current one and is passed over,
    // leaving Library. Without a duplicate test only one Details is removed. Sheet and Ask are no
    // targets, so Details returns to Library. With no accepted names, a duplicate directly below
    // leads to Book instead of further down. In the fifth case Details is not accepted, and the
    // current Library does not count.
    const struct {
        Nav::Names opened;
        std::optional<Nav::Names> accepted;
        Nav::DuplicateTest isDuplicate;
        const char* stack;
    } cases[] = {{{"Library", "Details", "Details"}, both, sameName, "Library"},
                 {{"Library", "Details", "Details"}, both, {}, "Library Details"},
                 {{"Library", "Sheet", "Details", "Sheet", "Ask"}, {}, {}, "Library"},
                 {{"Library", "Details", "Details"}, {}, sameName, "Library Details Details Book"},
                 {{"Details", "Library"}, Nav::Names{"Library"}, {}, "Details Library Book"},
                 {{"Library"}, both, {}, "Library Book"}};
    Load(screens);
    for (const auto& [opened, accepted, isDuplicate, stack] : cases) {
        // Otherwise the screens of the previous case would offer a way back.
        Nav::screenStack.clear();
        for (const std::string& name : opened) Nav::OpenScreen(name);
        Nav::OpenBackScreen(accepted, "Book", isDuplicate);
        EXPECT_EQ(Stack(), stack);
    }
}

TEST_F(Navigator, ReturnsWithTheOldParametersAndTabWhenTheSceneIsEnteredAgain) {
    const char* fields = R"(firstScreen="Book" acceptedReturnScreens="Library")";
    Load(screens, fields);
    Nav::OpenScreen("Library", QueryParamList::Of("Tiles", {{"level", 4}}), 2);
    Nav::OpenScreen("Details");
    // The second load builds a new scene, but the stack is static and survives it. Details is not
    // an accepted return screen, so the navigator goes on to Library instead of starting with
    // Book.
    Load(screens, fields);
    EXPECT_EQ(Shown(), "Library");
    // One run for the opening and one for the return.
    ASSERT_EQ(tiles.runs.size(), 2u);
    EXPECT_EQ(tiles.runs[1].GetInt("level"), 4);
    EXPECT_EQ(Get<PresenterScreen>("Library").currentTab, 2);
}

TEST_F(Navigator, AListenerCanTakeAnOpeningOver) {
    Load(screens, R"(firstScreen="Library")");
    auto& details = Get<PresenterScreen>("Details");
    // Setting redirected stops the opening: Details is neither shown nor put on the stack.
    details.BeforeLoadScreen.Add(details, [](auto& state) { state.redirected = state.screenTab == 1; });
    Nav::OpenScreen("Details", nullptr, 1);
    EXPECT_EQ(Shown() + ", " + Stack(), "Library, Library");
}

TEST_F(Navigator, AWindowOfAnotherShapeShowsItsScreensAnewWithTheirParametersAndWhatWasTyped) {
    // Each run makes a new model whose count depends on the layout. Redirect screens are picked by
    // index from 0, so 3 lies past the list and Form opens normally, while the 2 of the mobile
    // layout would name Elsewhere. The stack at the end shows that the refresh does not follow
    // that redirect.
    tiles.onRun = [](const QueryParams&) {
        tiles.model = std::make_shared<Tile>();
        tiles.model->title = "Theo";
        tiles.model->count = Mobile::IsMobile() ? 2 : 3;
    };
    Load(R"(<object name="Layout"><MobileLayoutMain canvas="Canvas"/></object>
        <object name="Form">
            <PresenterScreen/><EmptyPresenter emptySource="CountRuns"/>
            <StateRedirectPresenter redirectSource="Tiles.count" redirectScreens="-; -; Elsewhere"/>
            <object name="Name"><TextInput/><TextPresenter textSource="Tiles.title"/></object>
            <object name="Count"><Text/><TextPresenter textSource="Tiles.count"/></object>
        </object>
        <object name="Elsewhere"><PresenterScreen/></object>)");
    Nav::OpenScreen("Form", QueryParamList::Of("Tiles", {{"level", 4}}));
    // Differs from the "Theo" that the binding supplies, so a refresh that overwrote the input
    // would be noticed.
    Get<TextInput>("Name").SetText("Mimi");

    Device::Get().SetScreen({1600, 900});
    MobileLayoutMain::Instance->RefreshLayoutCanvas();
    EXPECT_EQ(TextOf("Count"), "2");
    EXPECT_EQ(Get<TextInput>("Name").GetText(), "Mimi");
    EXPECT_EQ(tiles.runs.size(), 2u);
    EXPECT_EQ(tiles.runs.back().GetInt("level"), 4);
    EXPECT_EQ(saveCount, 1) << "a request is not repeated";
    EXPECT_EQ(Stack(), "Form");
}

TEST_F(Navigator, AnOpeningThatIsOvertakenIsNotShown) {
    Load(screens + R"(<object name="Gate"><PresenterScreen/>
        <StateRedirectPresenter redirectSource="OtherTiles.count" redirectScreens="-; Details"/></object>)");
    // The count selects a redirect by index: 1 is Details, 0 is the "-" that stays, and 2 is past
    // the end and stays too.
    for (const auto& [state, shown] : {std::pair(1, "Details"), {0, "Gate"}, {2, "Gate"}}) {
        otherTiles.model->count = state;
        Nav::OpenScreen("Gate");
        EXPECT_EQ(Shown(), shown);
    }
    for (const auto& [opened, shown] : {std::pair("Book", "Book"), {"Sheet", "Library Sheet"}}) {
        // Opens another screen while Library's own query is running. Book and Sheet do not use
        // Tiles, so this does not repeat itself. Book replaces Library entirely, while Sheet, a
        // window, leaves it visible below.
        tiles.onRun = [name = opened](auto&) { Nav::OpenScreen(name); };
        Nav::OpenScreen("Library");
        EXPECT_EQ(Shown(), shown);
    }
}

TEST_F(Navigator, TellsOfAPauseOutsideTheBook) {
    Load(screens);
    int told = 0;
    Nav::EventApplicationQuit.Add(*Nav::Instance, [&] { ++told; });
    // The counts add up over the steps. Book leaves the count at 2, and so does Sheet, because it
    // only lies over Book.
    for (const auto& [name, count] : {std::pair("", 1), {"Library", 2}, {"Book", 2}, {"Sheet", 2}}) {
        Nav::OpenScreen(name);
        Model::QuitHandlerManager::InvokeQuit();
        EXPECT_EQ(told, count) << name;
    }
}

// Toggles and tabs are paired by position. First and Second read different queries, so the
// recorded runs tell which of them was loaded.
const std::string tabs = R"(
    <TabHandler toggles="A; B; C" tabs="First; Second; Third"/>
    <object name="A"><Toggle/></object><object name="B"><Toggle/></object><object name="C"><Toggle/></object>
    <object name="First"><PresenterTab/><Text/><TextPresenter textSource="Tiles.title"/></object>
    <object name="Second"><PresenterTab/><Text/><TextPresenter textSource="OtherTiles.title"/></object>
    <object name="Third"><PresenterTab/><Text text="third"/></object>)";

TEST_F(Navigator, LoadsOnlyTheTabThatIsShown) {
    tiles.model->title = "first";
    otherTiles.model->title = "second";
    Load(R"(<object name="Main"><PresenterScreen/>)" + tabs + "</object>");
    Nav::OpenScreen("Main", nullptr, 1);
    // Opened again without a tab, Main keeps tab 1 but runs its query a second time.
    Nav::OpenScreen("Main");
    EXPECT_EQ(TextsBelow("Main"), "second");
    EXPECT_TRUE(tiles.runs.empty());
    EXPECT_EQ(otherTiles.runs.size(), 2u);

    // The second tap hits a toggle that is already on: it stays on and the query is not run again.
    for (int taps = 0; taps < 2; ++taps) {
        Get<Toggle>("A").OnPointerClick({});
        EXPECT_EQ(TextsBelow("Main"), "first");
        EXPECT_TRUE(Get<Toggle>("A").IsOn());
        EXPECT_FALSE(Get<Toggle>("B").IsOn());
        EXPECT_EQ(tiles.runs.size(), 1u);
        EXPECT_EQ(Nav::screenStack.back().tab, 0);
    }
}

TEST_F(Navigator, ATabSetStaysWithinItsTabsAndStartsOverWhenEnabled) {
    Load(R"(<object name="Set">)" + tabs + "</object>");
    auto& set = Get<TabHandler>("Set");
    std::vector<int> told;
    set.mOnShowTab.Add(set, [&](int index) { told.push_back(index); });
    // The last index is 2, so 7 ends on the third tab, although listeners are also told the 7.
    set.ShowTab(7);
    set.ShowTab(2);
    EXPECT_EQ(told, (std::vector{7, 2, 2}));
    EXPECT_EQ(TextsBelow("Set"), "third");
    Find("Set").SetActive(false);
    Find("Set").SetActive(true);
    EXPECT_EQ(set.GetTabIndex(), 0);
}

}  // namespace
