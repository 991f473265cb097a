/*
 * Measures text at two levels: laying out one page of text by itself, and running frames over a
 * screen of labels that stay the same. LayOut runs once with plain settings for English and for
 * Chinese, and once with best fit. The labels need a canvas above them and are cleared after the
 * last frame.
 */
#include <benchmark/benchmark.h>

#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Canvas.h"

namespace {

// 1,000 characters on a page, as when its layer is resized.
std::string MakePage(std::string_view sentence) {
    // The length counts bytes, and whole sentences are added until it reaches 1,000. A Chinese
    // character takes three bytes in UTF-8.
    std::string page;
    while (page.size() < 1000) page += sentence;
    return page;
}

void LayOut(benchmark::State& state, std::string_view sentence, bool isBestFit) {
    const std::string page = MakePage(sentence);
    const TextStyle style{.size = 32, .isBestFit = isBestFit, .maxSize = 60};
    for (auto _ : state) benchmark::DoNotOptimize(TextLayout::Create(page, style, {0, 0, 1400, 900}));
}

BENCHMARK_CAPTURE(LayOut, english, "The little fox <b>looked</b> up at the moon. “Why do you follow me?” ",
                  false);
BENCHMARK_CAPTURE(LayOut, best_fit, "The little fox looked up at the moon. “Why do you follow me?” ", true);
BENCHMARK_CAPTURE(LayOut, chinese, "小狐狸抬头看着月亮。“你为什么跟着我？”她问。", false);

// A full screen on which nothing changes.
void RunFrame(benchmark::State& state) {
    SceneObject& screen = SceneObject::Create("Screen");
    screen.Add<Canvas>();
    SceneObject* parent = &screen;
    for (int i = 0; i < 300; ++i) {
        // Every thirtieth label opens a new panel, which makes 10 panels of 30 labels.
        if (i % 30 == 0) parent = &SceneObject::Create("Panel", parent);
        SceneObject::Create("Label", parent).Add<Text>().SetText("The little fox looked up at the moon.");
    }
    for (auto _ : state) FrameLoop::RunFrame(1.0f / 30);
    Scene::Clear();
}
BENCHMARK(RunFrame);

}  // namespace

BENCHMARK_MAIN();
