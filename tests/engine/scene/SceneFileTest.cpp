/*
 * Checks how scene files become objects: templates and what is laid over them, references,
 * handlers, includes, persistent objects and the messages for mistakes. Each test writes its files
 * to an assets folder of its own, loads the scene called test, and looks at the roots and the
 * logged errors. Load also runs a frame, so the checks see a scene that has started.
 */
#include "SceneFileTest.h"

#include "ui/RectTransform.h"

TEST_F(SceneFileTest, BuildsObjectsWithFieldsReferencesAndHandlers) {
    Write("templates/Bell", R"xml(
        <object name="Bell" size="50 60">
            <Probe label="bell" onRung="Clapper.Note"/>
            <object name="Clapper"><Probe/></object>
        </object>)xml");
    // The use changes what it finds by name, such as Clapper, and adds the rest. First refers to
    // Listener, which comes later, and Listener refers back, so neither order of building could
    // resolve both names on the way.
    Load(R"xml(<scene>
        <use template="Bell" name="First" position="5 -6">
            <Probe label="mine" other="Listener" onRung="Listener.Note(rung); Curtain.SetActive(true)"/>
            <object name="Clapper"><Probe speed="0.5"/></object>
            <object name="New"/>
            <object name="New"/>
            <object/>
            <object/>
        </use>
        <object name="Listener"><Probe><others><item>First:Probe</item></others></Probe></object>
        <object name="Curtain" active="false" anchor="0 0 1 1"/>
    </scene>)xml");
    EXPECT_TRUE(errors.empty()) << errors[0];

    const auto roots = Scene::GetRoots();
    ASSERT_EQ(roots.size(), 3u);
    Probe& bell = *roots[0]->Get<Probe>();
    EXPECT_EQ(bell.label, "mine");
    EXPECT_EQ(roots[0]->GetRect().GetAnchoredPosition(), (Vec2{5, -6}));
    EXPECT_EQ(roots[0]->GetRect().GetSizeDelta(), (Vec2{50, 60}));
    // Anchored to all of its parent and without a size, so it adds nothing to the parent's.
    EXPECT_EQ(roots[2]->GetRect().GetSizeDelta(), Vec2());
    EXPECT_EQ(bell.other->GetName(), "Listener");
    EXPECT_EQ(bell.other->others[0], &bell);
    EXPECT_EQ(roots[0]->FindChild("Clapper")->Get<Probe>()->speed, 0.5f);
    // Clapper is merged with the template's; two objects of the same name and two without a name
    // are all added: 1 + 2 + 2.
    EXPECT_EQ(roots[0]->GetChildCount(), 5u);

    Probe::TakeCalls();
    bell.Ring(2);
    // The template's handler stays and runs first, with the event's 2. The use's handlers follow,
    // with the argument written there.
    EXPECT_EQ(Probe::TakeCalls(), "Clapper.2 Listener.rung");
    EXPECT_TRUE(roots[2]->IsActive());
}

TEST_F(SceneFileTest, ReadsTemplatesInFieldsWhenTheyAreNeeded) {
    // Reading the field's template along with the scene would never end here.
    Write("templates/Doll", "<object><Probe spare='Doll'/></object>");  // has a smaller one inside
    Write("templates/Broken", "<object><Prob/></object>");
    // Drawer names a template that exists but can't be built. Loading doesn't open it, so there is
    // no error yet.
    Load("<scene><use template='Doll'/><object name='Drawer'><Probe spare='Broken'/></object></scene>");
    EXPECT_TRUE(errors.empty()) << errors[0];
    Probe& doll = *Scene::GetRoots()[0]->Get<Probe>();
    EXPECT_TRUE(SceneObject::Copy(doll.spare, nullptr).Get<Probe>()->spare);
    // The first look at the field reads the file, which logs the one error and leaves the field
    // empty.
    EXPECT_FALSE(Scene::GetRoots()[1]->Get<Probe>()->spare);
    EXPECT_EQ(errors.size(), 1u);
}

TEST_F(SceneFileTest, TellsLineAndNearestNameOfWhatIsWrong) {
    struct Case {
        const char* object;
        const char* problem;
    };
    // Each element has one mistake. A nearest name is offered only if one is close: sice is near
    // size, but nothing is near pitch. Values and names behind phone. are checked although that
    // shape may not be showing.
    const Case cases[] = {
        {"<Prob/>", "unknown component Prob, did you mean Probe?"},
        {"<Probe lable='x'/>", "unknown field lable, did you mean label?"},
        {"<Probe speed='fast'/>", "not a number: fast"},
        {"<Probe spare='Bel'/>", "unknown template Bel, did you mean Bell?"},
        {"<Probe other='Lamb'/>", "unknown object Lamb, did you mean Lamp?"},
        {"<Probe onRung='Lamp.Notes'/>", "unknown operation Notes, did you mean Note?"},
        {"<use template='Bel'/>", "unknown template Bel, did you mean Bell?"},
        {"<object active='maybe'/>", "not a flag: maybe"},
        {"<include screen='hom'/>", "unknown screen hom, did you mean home?"},
        {"<use template='Bell' sice='1'/>", "unknown parameter sice, did you mean size?"},
        {"<Probe spare='Bell(pitch=2)'/>", "unknown parameter pitch"},
        {"<Probe phone.sped='1'/>", "unknown field sped, did you mean speed?"},
        {"<Probe phone.speed='fast'/>", "not a number: fast"},
        {"<Probe phone.other='Lamp'/>", "no object can differ between phone and tablet"},
        {"<Probe onRung='Lamp.Ring(often)'/>", "Ring can't take often"},
        {"<Probe onRung=':Canvas.SetEnabled'/>", "no Canvas on this object or above it"},
        {"<objet/>", "unknown element objet, did you mean object?"},
    };
    // Both exist only to be the nearest names for Bel and hom.
    Write("templates/Bell", "<object/>");
    Write("screens/home", "<object/>");
    for (const Case& each : cases) {
        errors.clear();
        Load(std::string("<scene><object name='Lamp'><Probe/></object>\n<object name='Broken'>\n") +
             each.object + "</object>\n</scene>");
        // Has to stop the test if it fails, since errors[0] is read next.
        ASSERT_EQ(errors.size(), 1u) << each.object;
        EXPECT_EQ(errors[0], Folders::FindAsset("scenes/test.xml") + ":3: " + each.problem);
        // Lamp has no mistake, so something of the scene must remain.
        EXPECT_NE(Scene::GetRoots().size(), 0u);
    }
}

// A wrong component takes its object and all below it, but not the parent: Good stays and loses
// its child. Every mistake is still reported, also inside objects that go anyway: 1 + 3 + 1 = 5.
TEST_F(SceneFileTest, BrokenObjectsGoWithAllThatIsInThem) {
    Load(R"xml(<scene>
        <object name="Good"><object><Probe other="Nope"/></object></object>
        <object><Probe other="Nope"/><object><Probe other="Nope"/></object><object><Probe other="Nope"/></object></object>
        <object><Probe other="Nope"/></object>
    </scene>)xml");
    EXPECT_EQ(errors.size(), 5u);
    ASSERT_EQ(Scene::GetRoots().size(), 1u);
    EXPECT_EQ(Scene::GetRoots()[0]->GetChildCount(), 0u);
}

TEST_F(SceneFileTest, PersistentObjectsStayWhenTheSceneChanges) {
    Load("<scene><object name='Stays' persistent='true'><Probe/></object><object name='Goes'/></scene>");
    Load("<scene><object name='New'/></scene>");
    ASSERT_EQ(Scene::GetRoots().size(), 2u);
    EXPECT_EQ(Scene::GetRoots()[0]->GetName(), "Stays");

    // Text that can't be parsed logs an error and leaves the present scene as it was.
    Load("<scene><object");
    EXPECT_EQ(errors.size(), 1u);
    EXPECT_EQ(Scene::GetRoots()[1]->GetName(), "New");
}

// Prepare reads the scene and what it includes without building any object. The next load of that
// name uses this data once; later loads read the file again.
TEST_F(SceneFileTest, APreparedSceneIsDataUntilItsNextLoad) {
    Write("scenes/shared", "<scene><object name='A'/><object name='B'/></scene>");
    Write("scenes/test",
          "<scene><include scene='shared'/><object name='C'><Probe "
          "onRung='Stays.SetActive(false)'/></object></scene>");
    Write("scenes/first", "<scene><object name='Stays' persistent='true'/></scene>");
    const auto listRoots = [] {
        std::string names;
        for (const SceneObject* root : Scene::GetRoots()) names += root->GetName() + " ";
        return names;
    };
    // Stays doesn't exist yet, so the handler in C can only find it if names are resolved at the
    // load.
    Scene::Prepare("test");
    Scene::Load("first");
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(listRoots(), "Stays ");

    // Writes the file anew before loading, so A, B and C can only come from the prepared data.
    Load("<scene><object name='Rewritten'/></scene>");
    EXPECT_EQ(listRoots(), "Stays A B C ");  // C would be gone, had it not found what persists by now
    Load("<scene><object name='Rewritten'/></scene>");
    EXPECT_EQ(listRoots(), "Stays Rewritten ");
}
