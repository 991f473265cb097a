/*
 * Gives the layout tests a scene to work in and a screen whose shape they can change. A test
 * passes its objects to Load, which puts them under one canvas and runs a frame; it then acts on
 * them by name and lets time pass with RunFrames or Resize. A test that should begin in another
 * shape sets the screen before Load. The device is global, so it is copied before a test and put
 * back after it.
 */
#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "device/Device.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

// A canvas 2048 wide with its scaler and layout manager. No test may log an error.
class LayoutKitTest : public testing::Test {
protected:
    static constexpr Vec2 tablet{2048, 1536};
    static constexpr Vec2 phone{2048, 1024};

    LayoutKitTest() {
        Folders::SetAssets("assets");
        Device::Get().SetScreen(tablet);
        EventLogged().Add(mSubscriber, [this](const LogLine& line) {
            EXPECT_NE(line.level, LogLevel::Error) << line.text;
            log += line.text + "\n";
        });
    }
    // The scene goes first, while the listener and the log still exist, so an error logged during
    // the clearing fails the test too.
    ~LayoutKitTest() override {
        Scene::Clear();
        Device::Get() = mDevice;
    }

    static void Load(const std::string& objects) {
        // The process id keeps test processes that run side by side from overwriting each other's
        // scene.
        const std::string path = testing::TempDir() + "layout_kit_" + std::to_string(getpid()) + ".xml";
        Files::Write(path,
                     "<object name='Canvas'><Canvas/><UIScaler bookUIBorderMobile='10 10'/>"
                     "<MobileLayoutMain canvas='Canvas'/>" +
                         objects + "</object>");
        Scene::LoadFile(path);
        RunFrames(1);
        Files::Remove(path);
    }

    // Time is counted in frames: at the default step, 30 of them make one second.
    static void RunFrames(int count, float seconds = 1.0f / 30) {
        for (int i = 0; i < count; ++i) FrameLoop::RunFrame(seconds);
    }
    static void Resize(Vec2 size) {
        Device::Get().SetScreen(size);
        RunFrames(1);
    }

    // Finds inactive objects as well, which tests need in order to switch them on again.
    static SceneObject& Find(std::string_view name) { return *Ref(Scene::GetRoots().at(0)->FindNear(name)); }
    template <class T>
    static T& Get(std::string_view name) {
        return *Ref(Find(name).Get<T>());
    }
    static Vec2 GetPosition(std::string_view name) { return Find(name).GetRect().GetAnchoredPosition(); }

    // Holds all lines since the test began, loading included; clear it before the step whose
    // output is compared.
    std::string log;

private:
    // Initialised before the constructor's body sets the tablet screen, so it holds the device as
    // it was before the test.
    Device mDevice = Device::Get();
    Subscriber mSubscriber;
};
