/*
 * Gives tests a finger that presses, moves and releases, with frames run in between so that the
 * scene reacts to each step.
 */
#pragma once

#include "UiTest.h"
#include "scene/FrameLoop.h"
#include "ui/Pointer.h"

// A finger for the screen.
class TouchTest : public UiTest {
protected:
    // The pointer is shared by all tests and some end with the finger still down, so the touch is
    // cancelled before the scene goes. The base class clears the scene again after this.
    ~TouchTest() override {
        Pointer::Cancel();
        Scene::Clear();
        Frames(2);
    }

    // Something to hit, with its lower left corner at `place`.
    template <class Shape = Block>
    static SceneObject& AddPlate(const std::string& name, SceneObject& parent, Rect place) {
        SceneObject& object = Add(name, parent, place.Size(), place.Position());
        // Both anchors in the parent's corner make the size delta the plain size.
        object.GetRect().SetAnchors({0, 0}, {0, 0});
        object.GetRect().SetPivot({0, 0});
        object.Add<Shape>();
        return object;
    }

    // A frame lasts a thirtieth of a second, so 30 of them are one second of animation.
    static void Frames(int count = 1) {
        for (int i = 0; i < count; ++i) FrameLoop::RunFrame(1.0f / 30);
    }
    static void Press(Vec2 position) {
        Pointer::Press(position, finger);
        Frames();
    }
    static void Move(Vec2 position) {
        Pointer::Move(position, finger);
        Frames();
    }
    static void Release() {
        Pointer::Release(finger);
        Frames();
    }
    static void Tap(Vec2 position) {
        Press(position);
        Release();
    }

    static constexpr int finger = 1;
};
