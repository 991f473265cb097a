/*
 * Times frames over scenes full of animated objects: first with clips that play or stand still,
 * then with animators that rest. Each benchmark builds its scene before the timed loop and clears
 * it afterwards, because the library may call the function several times, and objects left over
 * would add to the next measurement.
 */
#include <benchmark/benchmark.h>

#include "animation/AnimationPlayer.h"
#include "animation/Animator.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/RectTransform.h"

namespace {

std::shared_ptr<const Clip> CreateClip() {
    auto clip = std::make_shared<Clip>();
    clip->name = "float";
    clip->length = 1;
    clip->isLooping = true;
    // Each track ends as it begins, 360 being a whole turn, so the loop has no jump. "Eye" is the
    // name of the child that each bird gets.
    clip->tracks = {
        {"", "position", {{0, "0 0"}, {0.5f, "30 40"}, {1, "0 0"}}},
        {"", "rotation", {{0, 0, Easing::InOut}, {1, 360}}},
        {"", "opacity", {{0, 0}, {0.5f, 1}, {1, 0}}},
        {"Eye", "scale", {{0, "1"}, {0.1f, "1.2"}, {1, "1"}}},
    };
    return clip;
}

}  // namespace

// A frame without drawing, on a screen of 600 objects of which so many move.
void RunFrameWithClips(benchmark::State& state) {
    SceneObject& screen = SceneObject::Create("Screen");
    screen.Add<Canvas>();
    const auto clip = CreateClip();
    for (int i = 0; i < 300; ++i) {
        SceneObject& bird = SceneObject::Create("Bird", &screen);
        SceneObject::Create("Eye", &bird);
        auto& player = bird.Add<AnimationPlayer>();
        player.AddClip(clip);
        // Idle birds have a player and the clip too, so the runs differ only in how many play:
        // with 20, birds 0 to 19.
        if (i < state.range(0)) player.Play("float");
    }
    for (auto _ : state) FrameLoop::RunFrame(1.0f / 30);
    Scene::Clear();
}
BENCHMARK(RunFrameWithClips)->Arg(0)->Arg(20)->Arg(300)->Unit(benchmark::kMicrosecond);

// The same with animators that rest in a state, as on a screen full of buttons.
void RunFrameWithAnimators(benchmark::State& state) {
    SceneObject& screen = SceneObject::Create("Screen");
    screen.Add<Canvas>();
    for (int i = 0; i < state.range(0); ++i) {
        auto& animator = SceneObject::Create("Button", &screen).Add<Animator>();
        animator.AddState({.name = "idle"});
        animator.AddState({.name = "pressed", .next = "idle", .on = {{"press"}}});
        // Nothing here sets off "press" or "hide", and "busy" is true where this condition names
        // false.
        animator.AddState({.name = "hidden", .on = {{"hide"}, {"busy", false}}});
        animator.SetBool("busy", true);
    }
    for (auto _ : state) FrameLoop::RunFrame(1.0f / 30);
    Scene::Clear();
}
BENCHMARK(RunFrameWithAnimators)->Arg(300)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
