/*
 * Drives a banner whose slides come from a query over a string, one row for each character. Open
 * writes the scene and opens its screen, while Refresh changes the string and opens the screen
 * again in the same scene, which is how rows are added and taken away. The tests then let time
 * pass, touch the banner and read the panel it aims for, its dots and its sizes.
 */
#include <filesystem>

#include "WidgetTest.h"
#include "animation/AnimationPlayer.h"
#include "screens/framework/binding/ListPresenter.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/QueryType.h"
#include "ui/ScrollSnap.h"

namespace {

struct Slide : UIModelOf<Slide> {
    PROPERTY(std::string, id);
    PROPERTY(bool, isChosen);
};

// Shared by the query and the fixture: set it before the screen opens, or the query builds the
// rows of the previous test.
std::string slides;  // a character for each; '*' is the chosen one

}  // namespace

namespace Query {
std::shared_ptr<Slide> TestSlides() {
    auto model = std::make_shared<Slide>();
    for (const char slide : slides) model->AddItem<Slide>().isChosen = slide == '*';
    return model;
}
}  // namespace Query
REGISTER_QUERY(TestSlides, Slide);

namespace {

class SlideshowTest : public WidgetTest {
protected:
    SlideshowTest() {
        const std::string assets = testing::TempDir() + "slideshow";
        // Leftovers of an earlier run have to go first, since this copy does not overwrite files
        // and would throw on those that exist. The copy lets Slide.xml be added without touching
        // the real assets, and the base class's destructor sets the folder back.
        Files::Remove(assets);
        std::filesystem::copy("assets", assets, std::filesystem::copy_options::recursive);
        Folders::SetAssets(assets);
        Files::Write(Folders::FindAsset("templates/Slide.xml"),
                     "<use template='BannerSlide'><SlideshowItemPresenter idSource='.id' "
                     "selectedSource='.isChosen'/></use>");
    }

    ScrollSnap& Open(const std::string& rows, const std::string& fields = "") {
        // Set before Load too, because Load already runs a frame.
        slides = rows;
        const std::string banner =
            "<use template='Banner' rows='TestSlides' slide='Slide'><Slideshow " + fields + "/></use>";
        Load("<object name='Home' anchor='0 0 1 1' size='0 0'><PresenterScreen/>" + banner + "</object>",
             "<PresenterSourceManager/><PresenterNavigator screenCanvas='Canvas'/>");
        Refresh(rows);
        return Get<ScrollSnap>("Banner");
    }
    static void Refresh(const std::string& rows) {
        slides = rows;
        PresenterNavigator::OpenScreen("Home");
        RunFrames(4);
    }
    std::string GetDots() const {
        std::string names;
        for (const SceneObject* dot : Find("Dots").GetChildren()) names += dot->GetName() + " ";
        return names;
    }
};

}  // namespace

TEST_F(SlideshowTest, GoesOnByItselfWithThreePanelsWhileNobodyHoldsIt) {
    const ScrollSnap& snap = Open("--");
    Run(6);
    EXPECT_EQ(snap.GetTargetPanel(), 0);

    Open("---");
    // The second Open loaded a new scene, so the banner is fetched again and snap is not used
    // after it.
    const ScrollSnap& three = Get<ScrollSnap>("Banner");
    Run(4.5f);
    EXPECT_EQ(three.GetTargetPanel(), 0);
    Run(2);
    EXPECT_EQ(three.GetCurrentPanel(), 1);
    Press({1024, 1300}), Move({1000, 1300});
    // Held for longer than a panel's usual wait. That the target is still 1 some 4.5 seconds after
    // the release shows that neither the hold nor the time before it counted towards the next
    // step.
    Run(8);
    Release();
    Run(4.5f);
    EXPECT_EQ(three.GetTargetPanel(), 1);
    Run(7);
    EXPECT_EQ(three.GetTargetPanel(), 0);
}

TEST_F(SlideshowTest, KeepsAnIndicatorForEachRow) {
    const ScrollSnap& snap = Open("-----");
    // Refresh keeps the scene, so snap stays in use while the rows go from five to two, to four
    // and to none. Dots are numbered from 1 and panels from 0, hence Indicator_3 leads to panel 2.
    Refresh("--");
    EXPECT_EQ(GetDots(), "Indicator_1 Indicator_2 ");
    Refresh("----");
    EXPECT_EQ(GetDots(), "Indicator_1 Indicator_2 Indicator_3 Indicator_4 ");
    EXPECT_EQ(snap.GetPanelCount(), 4);
    Tap("Indicator_3");
    EXPECT_EQ(snap.GetTargetPanel(), 2);
    Refresh("");
    EXPECT_EQ(GetDots(), "");
}

TEST_F(SlideshowTest, BeginsWithTheChosenRowOrAnAvatarBetweenTwo) {
    // A chosen row wins even in an avatar slideshow, as '*--' gives 0. With none chosen, an avatar
    // slideshow of three begins at 1, with a neighbour on both sides, and one of two begins at 0.
    const std::tuple<const char*, std::string, int> cases[] = {
        {"--*-", "false", 2}, {"*--", "true", 0}, {"---", "true", 1}, {"--", "true", 0}, {"---", "false", 0}};
    for (const auto& [rows, isAvatar, panel] : cases) {
        EXPECT_EQ(Open(rows, "isAvatarSlideshow='" + isAvatar + "'").GetTargetPanel(), panel) << rows;
    }
}

TEST_F(SlideshowTest, APanelsClipFollowsItsDistanceFromTheMiddle) {
    Load(R"(<object name='Viewport'><object name='Panel'>
        <SlideshowItem viewport='Viewport' center='Panel' distanceMinMax='100 300'/>
        <clip name='away' length='1'><track field='opacity' keys='0:1 1:0'/></clip><CanvasGroup/>
    </object></object>)");
    // The clip's time is the distance's place between 100 and 300, whichever the side: 50 is held
    // at 0, 400 at 1, and -200 gives (200 - 100) / (300 - 100) = 0.5.
    for (const auto& [x, time] : {std::pair{50.0f, 0.0f}, {400.0f, 1.0f}, {-200.0f, 0.5f}}) {
        Find("Panel").GetRect().SetAnchoredPosition({x, 0});
        RunFrames(3);
        EXPECT_FLOAT_EQ(Get<AnimationPlayer>("Panel").GetTime(), time);
    }
}

TEST_F(SlideshowTest, PanelsTakeTheHeightOfTheViewWhenItIsShownAndFilled) {
    const ScrollSnap& snap = Open("---", "resizeContentOnEnable='true'");
    Find("Banner").GetRect().SetHeight(900);
    Refresh("----");
    // Makes sure that the view itself has grown with the banner, so that the panels are compared
    // with a height set after the first opening.
    EXPECT_GT(snap.GetViewport()->GetHeight(), 700);
    for (const SceneObject* panel : snap.GetPanels()) {
        EXPECT_EQ(panel->GetRect().GetHeight(), snap.GetViewport()->GetHeight());
    }
}
