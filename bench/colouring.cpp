// Painting a picture that fills the screen, with the largest brush: one fast stroke across it in every frame.
#include <SDL_video.h>
#include <benchmark/benchmark.h>

#include "Engine.h"
#include "draw/Image.h"
#include "games/colouring/Brush.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/RectTransform.h"

namespace {

constexpr int width = 2048;
constexpr int height = 1152;
constexpr float distance = 400;  // that the finger moves in a frame

// Puts an opaque white picture on a canvas, four bytes a pixel, and answers its texture, so that
// the caller can paint on what is shown.
std::shared_ptr<Texture> ShowPicture() {
    auto picture =
        std::make_shared<Texture>(width, height, std::vector<std::uint8_t>(width * height * 4, 255));
    SceneObject& root = SceneObject::Create("Canvas");
    root.Add<Canvas>();
    SceneObject& object = SceneObject::Create("Picture", &root);
    object.GetRect().SetSizeDelta({width, height});
    object.Add<Image>().SetSprite(Sprite::Create(picture));
    return picture;
}

void Paint(benchmark::State& state) {
    const bool isDrawn = state.range(0) != 0;
    // Looked up by name, which needs the graphics context that Engine::Start has made. Without
    // waiting for glFinish, drawing that the driver has only queued would be missing from the
    // time.
    const auto finish = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
    const auto picture = ShowPicture();
    const auto untouched = picture->Copy();
    const auto brush = Sprite::Find("games/brush-180.png")->ReadTexture();
    // The first drawing of the new scene stays out of the measurement.
    FrameLoop::RunFrame(1.0f / 30);
    Vec2 place{width / 2, height / 2};
    // The direction has length 1, so stamps lie half a brush apart. A brush 180 wide gives a step
    // of (54, 72), which is 90 long, and a distance of 400 takes five stamps, at 0, 90, 180, 270
    // and 360.
    Vec2 step = Vec2{0.6f, 0.8f} * static_cast<float>(brush->GetWidth() / 2);
    for (auto _ : state) {
        for (float way = 0; way < distance; way += step.Length()) {
            // Turns round before the step would leave the picture, each axis for itself. The step
            // keeps its length, so the number of stamps in a frame stays the same.
            if (place.x + step.x < 0 || place.x + step.x > width) step.x = -step.x;
            if (place.y + step.y < 0 || place.y + step.y > height) step.y = -step.y;
            place += step;
            Brush::Stamp(*brush, place, {0.2f, 0.6f, 0.4f}, *untouched, *picture);
        }
        if (!isDrawn) continue;
        FrameLoop::RunFrame(1.0f / 30);
        finish();
    }
    Scene::Clear();
}
BENCHMARK(Paint)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

// The first touch of a picture, which gives it pixels of its own, and fills it.
void Fill(benchmark::State& state) {
    const auto finish = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
    for (auto _ : state) {
        // The white picture is built and drawn to the end while the clock stands, so that none of
        // its work runs over into the timed part.
        state.PauseTiming();
        Scene::Clear();
        const auto untouched = ShowPicture();
        FrameLoop::RunFrame(1.0f / 30);
        finish();
        state.ResumeTiming();
        const auto picture = untouched->Copy();
        Brush::Fill({0.2f, 0.6f, 0.4f}, *untouched, *picture);
        // The scene was cleared before ShowPicture, so the first root is its canvas.
        Scene::GetRoots().at(0)->GetBelow<Image>()->SetSprite(Sprite::Create(picture));
        FrameLoop::RunFrame(1.0f / 30);
        finish();
    }
    Scene::Clear();
}
BENCHMARK(Fill)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    Engine::Start({.size = {width, height}, .assets = "assets", .isHidden = true});
    benchmark::RunSpecifiedBenchmarks();
    Engine::Stop();
}
