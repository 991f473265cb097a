/*
 * Measures how long whole frames of a made-up page take, with the graphics driver's work included.
 * DrawPage starts a hidden engine, builds the page, runs ten frames that don't count and then
 * times 300 more through RunFrame. The engine has to run before the page is built and before
 * glFinish is looked up. The times are kept one by one, because the counters need them sorted and
 * the library itself reports a mean.
 */
#include <SDL_video.h>
#include <benchmark/benchmark.h>

#include <chrono>

#include "Engine.h"
#include "animation/AnimationPlayer.h"
#include "draw/Image.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Canvas.h"
#include "ui/RectTransform.h"

namespace {

constexpr int columns = 8;

// With both anchors in one corner the rectangle doesn't stretch with its parent. The position is
// that of its middle: the background of 1280 x 800 stands at 640, 400.
SceneObject& Place(SceneObject& parent, Vec2 position, Vec2 size) {
    SceneObject& object = SceneObject::Create("", &parent);
    object.GetRect().SetAnchors({0, 0}, {0, 0});
    object.GetRect().SetAnchoredPosition(position);
    object.GetRect().SetSizeDelta(size);
    return object;
}

// A ball with a soft edge, as large as pictures for a larger screen are.
std::shared_ptr<Sprite> CreatePicture(int index) {
    constexpr int size = 320;
    // Four bytes for each pixel, 409,600 in all.
    auto texture = std::make_shared<Texture>(size, size, std::vector<std::uint8_t>(size * size * 4));
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) {
            const float distance = Vec2{float(x - size / 2), float(y - size / 2)}.Length();
            const float shade = float(x + y) / (2 * size);
            // The last value is the opacity: 1 up to a distance of 159 from the middle, 0.5 at
            // 159.5 and 0 from 160 on, which gives the edge its one soft pixel. The index changes
            // the green, so no two pictures are alike.
            texture->SetPixel(
                x, y, {shade, float(index) / 40, 1 - shade, std::clamp(size / 2 - distance, 0.0f, 1.0f)});
        }
    }
    return Sprite::Create(texture);
}

// Both tracks end at the value they start with, so the loop of two seconds has no jump. The one
// clip is shared by all the players.
std::shared_ptr<const Clip> CreateClip() {
    auto clip = std::make_shared<Clip>();
    clip->name = "float";
    clip->length = 2;
    clip->isLooping = true;
    clip->tracks = {
        {"", "scale", {{0, "1"}, {1, "1.1"}, {2, "1"}}},
        {"", "rotation", {{0, 0}, {1, 20}, {2, 0}}},
    };
    return clip;
}

std::string CreateText() {
    std::string text;
    while (text.size() < 200) text += "The little whale swam past the red boat and sang. ";
    // The sentence has 50 characters, so four of them make 200 exactly. The cut matters as soon as
    // somebody changes the sentence.
    return text.substr(0, 200);
}

// 40 pictures, 20 of which move, on a background that fills the screen, and 10 texts of 200 characters.
void CreatePage() {
    SceneObject& page = SceneObject::Create("Page");
    page.Add<Canvas>();
    Place(page, {640, 400}, {1280, 800}).Add<Image>().SetColor({1, 0.97f, 0.93f, 1});
    const auto clip = CreateClip();
    for (int i = 0; i < 40; ++i) {
        // Eight columns and five rows of 160 fill 1280 x 800: picture 0 stands at 80, 80 and
        // picture 39 at 1200, 720.
        const Vec2 position{80 + 160.0f * float(i % columns), 80 + 160.0f * float(i / columns)};
        SceneObject& picture = Place(page, position, {140, 140});
        // Each picture has a texture of its own, so the page draws from 40 of them.
        picture.Add<Image>().SetSprite(CreatePicture(i));
        if (i % 2 == 1) continue;
        auto& player = picture.Add<AnimationPlayer>();
        player.AddClip(clip);
        player.Play("float");
    }
    for (int i = 0; i < 10; ++i) {
        // Five columns of 256 and two rows of 400, over the pictures: text 7 stands at 640, 600.
        const Vec2 position{128 + 256.0f * float(i % 5), 200 + 400.0f * float(i / 5)};
        auto& text = Place(page, position, {240, 300}).Add<Text>();
        text.SetText(CreateText());
        text.SetSize(22);
        text.SetColor({0.17f, 0.16f, 0.3f, 1});
    }
}

double RunFrame(void (*finish)()) {
    const auto start = std::chrono::steady_clock::now();
    FrameLoop::RunFrame(1.0f / 30);
    // glFinish returns when the commands given so far are carried out. Without it the clock could
    // stop while the driver still has work waiting.
    finish();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

}  // namespace

// Until the driver has drawn every pixel. The median and the slowest tenth count, in milliseconds.
void DrawPage(benchmark::State& state) {
    Engine::Start({.size = {1280, 800}, .assets = "assets", .isHidden = true});
    const auto finish = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
    CreatePage();
    // The first frames also do what is done once for a new page, so they are left out of the
    // times.
    for (int i = 0; i < 10; ++i) RunFrame(finish);
    std::vector<double> times;
    for (auto _ : state) times.push_back(RunFrame(finish));
    std::sort(times.begin(), times.end());
    // Of 300 sorted times these are number 150 and number 270, counted from 0.
    state.counters["median"] = times[times.size() / 2];
    state.counters["slowest"] = times[times.size() * 9 / 10];
    Engine::Stop();
}
// Real time, because a thread that waits for the driver may use hardly any processor time.
BENCHMARK(DrawPage)->Unit(benchmark::kMillisecond)->Iterations(300)->UseRealTime();

BENCHMARK_MAIN();
