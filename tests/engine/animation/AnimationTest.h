/*
 * Writes the given elements to a scene file in the temporary folder, loads it and advances the
 * frame loop by hand, so that a test decides how much time passes.
 */
#pragma once

#include "base/Files.h"
#include "engine/scene/Probe.h"
#include "scene/FrameLoop.h"
#include "ui/CanvasGroup.h"
#include "ui/RectTransform.h"

// Objects from the text of a scene file, and frames of a quarter of a second.
class AnimationTest : public SceneTest {
protected:
    // A quarter is exact in binary, so added frames meet key times such as 0.75 without rounding.
    static constexpr float frame = 0.25f;

    static void Load(const std::string& objects) {
        const std::string path = testing::TempDir() + "animation_test.xml";
        Files::Write(path, "<scene>\n" + objects + "</scene>");
        Scene::LoadFile(path);
        // A frame of no length lets the scene start while its clips still stand at 0.
        FrameLoop::RunFrame(0);
    }
    static SceneObject& Find(std::string_view name) { return *Scene::GetRoots().at(0)->FindNear(name); }
    static void RunFrames(int count) {
        for (int i = 0; i < count; ++i) FrameLoop::RunFrame(frame);
    }
    static float OpacityOf(std::string_view name) { return Find(name).Get<CanvasGroup>()->GetAlpha(); }
};
