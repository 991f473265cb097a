/*
 * Checks template parameters and values that hold for one screen shape only. Templates and scenes
 * are written as files, loaded, and read back through the probes and rects they built. Resize
 * changes the shape between the checks, so values are seen following the window and coming back.
 */
#include "SceneFileTest.h"
#include "scene/ShapeValues.h"
#include "ui/RectTransform.h"

namespace {

constexpr Vec2 tablet{2048, 1536};
constexpr Vec2 phone{2400, 1080};

// The frame lets the scene take up the new size before a test looks at it.
void Resize(Vec2 size) {
    Device::Get().SetScreen(size);
    FrameLoop::RunFrame(0.1f);
}

}  // namespace

TEST_F(SceneFileTest, TemplatesTakeParameters) {
    Write("templates/Tag", "<object name='Tag'><params text='none'/><Probe label='{text}'/></object>");
    // {0} names no parameter and has to stay as it is. Blank exists only while the title is empty.
    Write("templates/Tile", R"xml(<object>
        <params query="All" title="" onPick="" speed="1"/>
        <Probe label="{query}[{0}].title" speed="{speed}" onRung="{onPick}"/>
        <use template="Tag" text="{title}"/>
        <object name="Blank" if="!{title}"/>
    </object>)xml");
    Load(R"xml(<scene>
        <use template="Tile" name="Plain"><Probe spare="Tile(query=New, title=Two words)"/></use>
        <use template="Tile" name="Own" query="Mine" title="a &amp; b" onPick="Own.Note" phone.speed="3"/>
    </scene>)xml");
    ASSERT_TRUE(errors.empty()) << errors[0];
    EXPECT_EQ(FindProbe("Plain").label, "All[{0}].title");
    EXPECT_EQ(FindProbe("Plain/Tag").label, "none");
    EXPECT_TRUE(Find("Plain").FindChild("Blank"));
    EXPECT_EQ(FindProbe("Own").label, "Mine[{0}].title");
    EXPECT_EQ(FindProbe("Own/Tag").label, "a & b");
    EXPECT_FALSE(Find("Own").FindChild("Blank"));
    Probe::TakeCalls();
    FindProbe("Own").Ring(2);
    EXPECT_EQ(Probe::TakeCalls(), "Own.2");
    EXPECT_EQ(SceneObject::Copy(FindProbe("Plain").spare, nullptr).GetChild(0).Get<Probe>()->label,
              "Two words");

    Resize(phone);
    EXPECT_EQ(FindProbe("Own").speed, 3);
    EXPECT_EQ(FindProbe("Plain").speed, 1);

    Write("templates/Typo", "<object><params title=''/>\n<Probe label='{titel}'/></object>");
    Load("<scene><use template='Typo' title='x'/></scene>");
    ASSERT_EQ(errors.size(), 1u);
    // The error names the template's file and line, not the place that uses it.
    EXPECT_NE(errors[0].find("Typo.xml:2: unknown parameter titel, did you mean title?"), std::string::npos);
}

TEST_F(SceneFileTest, ValuesForOneShapeFollowTheWindowThroughTemplatesAndCopies) {
    Write("templates/Bar", R"xml(<object size="50 60" phone.size="8 9" phone.position="1 2">
        <Probe label="wide" phone.label="narrow" speed="2" tablet.speed="3"/>
        <object name="Menu" tablet.active="false" phone.anchor="0 0 1 0"><Probe/></object>
    </object>)xml");
    // Loading on the tablet makes the values for that shape count from the start, so Menu is never
    // enabled.
    Resize(tablet);
    // What the use gives beats the template: position 7 8 holds for both shapes in spite of
    // phone.position, and phone.size 5 6 replaces 8 9.
    Load("<scene><use template='Bar' name='Bar' position='7 8' phone.size='5 6'/></scene>");
    EXPECT_EQ(Probe::TakeCalls().find("Menu.enable"), std::string::npos);
    // Set in the tablet's shape, so the phone shows "narrow" and the way back must bring
    // "changed", not "wide".
    FindProbe("Bar").label = "changed";
    Find("Bar").Copy(nullptr).SetName("Copy");

    for (const Vec2 size : {phone, tablet, phone}) {
        Resize(size);
        const bool isPhone = size == phone;
        for (const std::string name : {"Bar", "Copy"}) {
            EXPECT_EQ(Find(name).GetRect().GetSize(), (isPhone ? Vec2{5, 6} : Vec2{50, 60}));
            EXPECT_EQ(Find(name).GetRect().GetAnchoredPosition(), (Vec2{7, 8}));
            EXPECT_EQ(FindProbe(name).label, isPhone ? "narrow" : "changed");
            EXPECT_EQ(FindProbe(name).speed, isPhone ? 2 : 3);
            EXPECT_EQ(Find(name + "/Menu").IsActiveInTree(), isPhone);
            // On the phone the anchor stretches Menu over its parent's width of 5.
            EXPECT_EQ(Find(name + "/Menu").GetRect().GetWidth(), isPhone ? 5 : 100);
        }
    }
    // The phone came last, so a new copy of the template begins with its label.
    EXPECT_EQ(SceneObject::Copy(Template::Find("Bar"), nullptr).Get<Probe>()->label, "narrow");
    EXPECT_TRUE(errors.empty()) << errors[0];
}
