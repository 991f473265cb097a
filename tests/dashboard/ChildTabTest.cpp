/*
 * Loads a small scene with one tab and clicks its button twice, to check that selecting reports
 * the child and swaps the active and inactive parts.
 */
#include "dashboard/screen/ChildTab.h"

#include <gtest/gtest.h>

#include "base/Files.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Button.h"

TEST(ChildTabTest, IsSelectedOnce) {
    const std::string path = testing::TempDir() + "/child-tab.xml";
    Files::Write(path, R"(<scene><object name="Tab"><Button/>
        <ChildTab textNameActive="On" textNameInactive="Off" rootActive="On" rootInactive="Off" buttonSelect="Tab"/>
        <object name="On" active="false"><Text/></object><object name="Off"><Text/></object></object></scene>)");
    Scene::LoadFile(path);
    FrameLoop::RunFrame(0.01f);
    ChildTab& tab = *Scene::GetRoots().at(0)->Get<ChildTab>();
    std::string selected;
    // Appending instead of assigning makes a repeated event visible: two reports would leave
    // "1212".
    tab.EventSelected.Add(tab, [&](const std::string& id) { selected += id; });
    tab.SetChild("12", "Theo");

    tab.mButtonSelect->onClick();
    // The tab is already selected here, so this click must not raise the event again.
    tab.mButtonSelect->onClick();
    EXPECT_EQ(selected, "12");
    EXPECT_EQ(tab.mTextNameActive->GetText(), "Theo");
    EXPECT_TRUE(tab.mRootActive->IsActive() && !tab.mRootInactive->IsActive());
    Scene::Clear();
}
