/*
 * Writes small screen, template and scene files, loads them and checks how object names resolve,
 * how files that use themselves are refused and how a background load waits. The files have to
 * exist before the load that reads them. Problems gather in errors, and calls on probes gather in
 * one shared log that Probe::TakeCalls empties, so a test empties it before the step it measures.
 */
#include "SceneFileTest.h"
#include "base/Background.h"
#include "scene/SceneLoad.h"

using ScreensTest = SceneFileTest;

TEST_F(ScreensTest, NamesAreSoughtInTheOwnScreenThenAmongServicesAndScreens) {
    Write("templates/Back",
          "<object name='Back'><Probe onRung='Navigator.Note(back); Back.Note; "
          ":Canvas.SetEnabled(false)'/></object>");
    Write("screens/a/Home", R"xml(<object><Canvas/>
        <use template="Back" name="Arrow"/>
        <object name="Left"><object name="Panel"><Probe/></object></object>
        <object name="Right"><object name="Panel"><Probe label="right"/></object></object>
        <Probe other="Right/Panel" others="Shop:Probe; Navigator"/>
    </object>)xml");
    Write("screens/a/Shop", "<object><Probe/>\n<object><Probe other='Panel'/></object></object>");
    Load(R"xml(<scene>
        <object name="Canvas"><include screen="a/Home"/><include screen="a/Shop" active="false"/></object>
        <object name="Navigator"><Probe/><object><Probe other="Home/Panel"/></object></object>
    </scene>)xml");

    ASSERT_EQ(errors.size(), 2u);
    EXPECT_EQ(errors[0], Folders::FindAsset("screens/a/Shop.xml") + ":2: unknown object Panel");
    // Home has no direct child Panel; both lie one level deeper, under Left and Right.
    EXPECT_NE(errors[1].find("unknown object Home/Panel"), std::string::npos);
    EXPECT_EQ(Find("Canvas/Shop").FindNear("Panel"), nullptr);
    EXPECT_FALSE(Find("Canvas/Shop").IsActive());
    EXPECT_EQ(FindProbe("Canvas/Home").other->label, "right");
    EXPECT_EQ(FindProbe("Canvas/Home").others[0], &FindProbe("Canvas/Shop"));

    Probe::TakeCalls();
    FindProbe("Canvas/Home/Arrow").Ring(1);
    // Note(back) passes the written word, a bare Note passes on the number 1 from Ring. The name
    // Back still reaches the template's root although this copy is called Arrow.
    EXPECT_EQ(Probe::TakeCalls(), "Navigator.back Arrow.1");
    EXPECT_FALSE(Find("Canvas/Home").GetComponents()[1]->IsEnabled());
}

TEST_F(ScreensTest, CopiesMadeAtRunTimeFindWhatIsAroundThemButNotInsideEachOther) {
    Write("templates/Row", "<object name='Row'><Probe other='Title' onRung='Navigator.Note'/></object>");
    Write("templates/Heading", "<object><object name='Title'><Probe/></object></object>");
    Write("screens/List", "<object><object name='Rows'/><object name='Title'><Probe/></object></object>");
    Load("<scene><include screen='List'/><object name='Navigator'><Probe/></object></scene>");
    // This puts a second Title inside a sibling of the row made next. The row has to pass over it
    // and take List/Title.
    SceneObject::Copy(Template::Find("Heading"), &Find("List/Rows"));
    Probe& row = *SceneObject::Copy(Template::Find("Row"), &Find("List/Rows")).Get<Probe>();
    EXPECT_EQ(row.other, &FindProbe("List/Title"));
    Probe::TakeCalls();
    row.Ring(4);
    EXPECT_EQ(Probe::TakeCalls(), "Navigator.4");
    EXPECT_TRUE(errors.empty()) << errors[0];

    SceneObject::Copy(Template::Find("Row"), nullptr);
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("Row.xml:1: unknown object Title"), std::string::npos);
}

TEST_F(ScreensTest, FilesThatUseThemselvesAreRefused) {
    Write("screens/Loop", "<object><include screen='Loop'/></object>");
    // The parameter changes from 2 to 1 on the way down, which must not hide that the template
    // uses itself.
    Write("templates/Doll", "<object><params n=''/><use template='Doll' n='1'/></object>");
    Load("<scene><include screen='Loop'/><use template='Doll' n='2'/></scene>");
    ASSERT_EQ(errors.size(), 2u);
    for (const auto& error : errors) EXPECT_NE(error.find("uses itself"), std::string::npos) << error;
}

TEST_F(ScreensTest, ASceneReadInTheBackgroundIsHeldBack) {
    Load("<scene><object name='Splash'/></scene>");
    Write("screens/Home", "<object><Probe/></object>");
    Write("scenes/app", "<scene><include screen='Home'/></scene>");
    const auto load = SceneLoad::Start("app");
    EXPECT_EQ(load->GetProgress(), 0);
    Background::Wait();
    FrameLoop::RunFrame(0.1f);
    // The file has been read, yet progress stops at 0.9 and no probe runs until activation is
    // allowed.
    EXPECT_EQ(load->GetProgress(), 0.9f);
    EXPECT_EQ(Probe::TakeCalls(), "");
    EXPECT_EQ(Scene::GetName(), "test");

    load->AllowActivation();
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(load->IsDone());
    EXPECT_EQ(Scene::GetRoots().at(0)->GetName(), "Home");

    const auto missing = SceneLoad::Start("nowhere");
    // Activation is allowed before the frame that takes up the result, so one frame is enough. A
    // failed load also counts as done, and the current scene stays.
    missing->AllowActivation();
    Background::Wait();
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(missing->IsDone());
    EXPECT_EQ(errors.size(), 1u);
    EXPECT_EQ(Scene::GetName(), "app");
}
