/*
 * Sets up an empty screen with a root canvas for each test and offers helpers to build objects and
 * compare places. Objects belong to the scene, and tests hold mere references, which end when the
 * scene is cleared.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "device/Device.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/Graphic.h"
#include "ui/LayoutContent.h"
#include "ui/RectTransform.h"

// The tolerance is the distance between the points. On failure the actual place is added to the
// message of the check.
inline testing::AssertionResult IsNear(Vec2 actual, Vec2 expected) {
    if ((actual - expected).Length() < 0.01f) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "is at " << actual.x << " " << actual.y;
}
inline testing::AssertionResult IsNear(const Rect& actual, const Rect& expected) {
    // Position and size are each compared as a point, so both may be off by a little.
    if (IsNear(actual.Position(), expected.Position()) && IsNear(actual.Size(), expected.Size())) {
        return testing::AssertionSuccess();
    }
    return testing::AssertionFailure()
           << "is " << actual.x << " " << actual.y << " " << actual.width << " " << actual.height;
}

// A picture that needs room, in the way of a text: the narrower, the higher.
class Block : public Graphic, public ILayoutContent {
public:
    float area = 0;

    LayoutNeed GetNeededWidth() override { return {.preferred = area / 10}; }
    // An area of 20000 asks for a height of 50 at a width of 400. Widths below 1 count as 1, which
    // keeps a width of 0 from dividing by zero.
    LayoutNeed GetNeededHeight(float width) override { return {.preferred = area / std::max(width, 1.0f)}; }

protected:
    // Draws nothing; tests only need its rectangle.
    void FillMesh(Mesh&) override {}
};

// A screen of 1000 x 500 pixels with a root canvas.
class UiTest : public testing::Test {
protected:
    // The canvas below already exists when this body runs, since members are built first, so it
    // learns the size of the screen only afterwards.
    UiTest() { Device::Get().SetScreen({1000, 500}, {}); }
    ~UiTest() override { Scene::Clear(); }

    static SceneObject& Add(std::string name, SceneObject& parent, Vec2 size = {100, 100},
                            Vec2 position = {}) {
        SceneObject& object = SceneObject::Create(std::move(name), &parent);
        object.GetRect().SetSizeDelta(size);
        object.GetRect().SetAnchoredPosition(position);
        return object;
    }

    SceneObject& root = SceneObject::Create("Canvas");
    Canvas& canvas = root.Add<Canvas>();
};
