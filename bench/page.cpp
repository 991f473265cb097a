// A frame of a book page, all but the drawing: 40 pictures, 10 texts and 20 running clips.
#include <benchmark/benchmark.h>

#include "animation/AnimationPlayer.h"
#include "draw/Image.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Canvas.h"
#include "ui/CanvasGroup.h"
#include "ui/CanvasOrder.h"
#include "ui/RectTransform.h"

namespace {

// Position, rotation and opacity all change, so a frame has something to do for each track. A
// round lasts one second, which is 30 of the measured frames.
std::shared_ptr<const Clip> CreateClip() {
    auto clip = std::make_shared<Clip>();
    clip->name = "float";
    clip->length = 1;
    clip->isLooping = true;
    clip->tracks = {
        {"", "position", {{0, "0 0"}, {0.5f, "30 40"}, {1, "0 0"}}},
        {"", "rotation", {{0, 0}, {1, 360}}},
        {"", "opacity", {{0, 0}, {1, 1}}},
    };
    return clip;
}

void RunPage(benchmark::State& state) {
    SceneObject& page = SceneObject::Create("Page");
    page.Add<Canvas>();
    const auto clip = CreateClip();
    for (int i = 0; i < 50; ++i) {
        SceneObject& layer = SceneObject::Create("Layer", &page);
        layer.Add<CanvasGroup>();
        // The remainder shares out the 50 layers: 0 is a text, 1 and 2 are pictures at rest, 3 and
        // 4 are pictures with a running clip. That makes 10, 20 and 20.
        if (i % 5 == 0) {
            std::string text;
            // From "word0 " to "word49 ", 340 characters that have to be broken into lines.
            for (int word = 0; word < 50; ++word) text += "word" + std::to_string(word) + " ";
            layer.GetRect().SetSizeDelta({600, 400});
            layer.Add<Text>().SetText(text);
        } else {
            layer.Add<Image>();
        }
        if (i % 5 > 2) {
            auto& player = layer.Add<AnimationPlayer>();
            player.AddClip(clip);
            player.Play("float");
        }
    }
    for (auto _ : state) {
        FrameLoop::RunFrame(1.0f / 30);
        // Nothing is drawn here, so the order of the graphics is asked for by hand to have it in
        // the measured time.
        benchmark::DoNotOptimize(CanvasOrder::Get().data());
    }
    // The library may call this function several times until it has enough runs. Without clearing,
    // the pages would pile up.
    Scene::Clear();
}
BENCHMARK(RunPage)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
