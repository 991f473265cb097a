/*
 * Gives each test a temporary assets folder with helpers to write files, load a scene from text
 * and find objects by path. The destructor puts back the former folder and screen size, which are
 * shared by the whole process.
 */
#pragma once

#include <unistd.h>

#include "Probe.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "device/Device.h"
#include "scene/FrameLoop.h"
#include "scene/ObjectTree.h"

// An assets folder of the test's own.
class SceneFileTest : public SceneTest {
protected:
    SceneFileTest() : mAssets(Folders::GetAssets()) {
        // The process id keeps test runs at the same time out of each other's files.
        Folders::SetAssets(testing::TempDir() + "scene_file_test_" + std::to_string(getpid()));
    }
    ~SceneFileTest() override {
        // Must come before the former folder is set again, or that one would be removed.
        Files::Remove(Folders::GetAssets());
        Folders::SetAssets(mAssets);
        Device::Get().SetScreen(mScreen);
    }

    static void Write(const std::string& name, const std::string& text) {
        Files::Write(Folders::FindAsset(name + ".xml"), text);
    }

    void Load(const std::string& text) {
        Write("scenes/test", text);
        Scene::Load("test");
        FrameLoop::RunFrame(0.1f);
    }

    // Also inside screens.
    static SceneObject& Find(std::string_view path) { return *ObjectTree::GetTop().FindChild(path); }
    static Probe& FindProbe(std::string_view path) { return *Find(path).Get<Probe>(); }

private:
    // Taken before the test body can change the screen.
    Vec2 mScreen = Device::Get().screenSize;
    std::string mAssets;
};
