/*
 * Builds a scene from a few lines of markup and lets a test act on it with touches and time. Load
 * comes first, since Find, Get and Tap search below the canvas it stores. Time moves only through
 * RunFrames, which the touch helpers call as well.
 */
#pragma once

#include "base/Background.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "device/Device.h"
#include "engine/scene/Probe.h"
#include "scene/FrameLoop.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"

// Widgets written as in a scene file, on a tablet's screen with one pixel to a unit.
class WidgetTest : public SceneTest {
protected:
    // A power of two, so whole and half seconds are exact numbers of frames: Run(0.5f) is 16.
    static constexpr float frame = 1.0f / 32;
    static constexpr Vec2 middle{1024, 768};

    WidgetTest() {
        Folders::SetAssets("assets");
        Device::Get().SetScreen({2048, 1536});
    }
    ~WidgetTest() override {
        // An error gathered during a test fails it here, even if its own checks passed.
        EXPECT_EQ(errors, std::vector<std::string>());
        Folders::SetAssets("assets");
        Device::Get().SetScreen(mScreenBefore);
    }

    void Load(const std::string& objects, const std::string& services = "") {
        const std::string path = testing::TempDir() + "widgets.xml";
        Files::Write(path, "<scene><object name='Services'>" + services +
                               "</object><object name='Canvas'><Canvas/>" + objects + "</object></scene>");
        Scene::LoadFile(path);
        RunFrames(1);
        // The canvas is written after the services and so is the last root; Find therefore does
        // not see the services.
        mCanvas = Scene::GetRoots().back();
    }
    SceneObject& Find(std::string_view name) const { return *Ref(mCanvas->FindBelow(name)); }
    template <class T>
    T& Get(std::string_view name) const {
        return *Ref<T>(Find(name).GetBelow<T>());
    }

    static void RunFrames(int count) {
        for (int i = 0; i < count; ++i) {
            // Finishes background work before each frame, so results do not depend on the speed of
            // other threads.
            Background::Wait();
            FrameLoop::RunFrame(frame);
        }
    }
    static void Run(float seconds) { RunFrames(static_cast<int>(std::lround(seconds / frame))); }
    static void Press(Vec2 point) { Pointer::Press(point), RunFrames(1); }
    static void Move(Vec2 point) { Pointer::Move(point), RunFrames(1); }
    static void Release() { Pointer::Release(), RunFrames(1); }
    void Tap(std::string_view name) const { Press(Find(name).GetRect().GetScreenRect().Center()), Release(); }

private:
    // Initialised before the constructor's body changes the screen, so it holds the size to
    // restore.
    const Vec2 mScreenBefore = Device::Get().screenSize;
    Ref<SceneObject> mCanvas;
};
