/*
 * Measures whole frames of the running engine in a hidden window, once while a scene with many
 * pictures loads and once while a long list scrolls. Each benchmark starts the engine, writes its
 * scene to a temporary file, loads that and stops the engine at its end. RunFrame may be called
 * only in between, since it waits for the graphics driver.
 */
#include <SDL_video.h>
#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>

#include "Engine.h"
#include "base/Files.h"
#include "draw/AssetPicture.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

namespace {

// Writes the objects below a canvas into a scene file.
std::string WriteScene(const std::string& objects) {
    // Both benchmarks share this one file, and each call replaces the scene before it.
    const std::string path = std::filesystem::temp_directory_path() / "bench-screens.xml";
    Files::Write(
        path, "<scene><object name='Canvas'><Canvas scaleFactor='0.625'/>" + objects + "</object></scene>");
    return path;
}

// Gives the milliseconds of one frame. glFinish returns when the commands sent so far are carried
// out, so the time includes the drawing and not just the sending.
double RunFrame() {
    // Looked up in the first call alone, when the engine must already have its GL context.
    static const auto finish = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
    const auto start = std::chrono::steady_clock::now();
    FrameLoop::RunFrame(1.0f / 30);
    finish();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

}  // namespace

// 80 hidden screens, each with a large picture of its own, until the first frame is drawn.
void LoadHiddenScreens(benchmark::State& state) {
    Engine::Start({.size = {1280, 800}, .assets = "assets", .isHidden = true});
    std::string screens;
    std::string detour;  // makes each path another picture
    for (int i = 0; i < 80; ++i, detour += "./") {
        // The paths run art/hills.svg, art/./hills.svg, art/././hills.svg and so on: one file on
        // disk, but 80 different texts.
        screens += "<object name='Screen' active='false' size='1024 768'><Image sprite='art/" + detour +
                   "hills.svg'/></object>";
    }
    const std::string path = WriteScene(screens);
    for (auto _ : state) {
        Scene::LoadFile(path);
        RunFrame();  // the scene changes between two frames
        RunFrame();
    }
    state.counters["screens"] = double(Scene::GetRoots().at(0)->GetChildCount());
    state.counters["pixels"] = double(AssetPicture::CountPixels());
    Engine::Stop();
}
// Real time counts here because waiting for the driver may use no processor time.
BENCHMARK(LoadHiddenScreens)->Unit(benchmark::kMillisecond)->Iterations(10)->UseRealTime();

// 500 rows with a ground, a picture and a text, 40 units further in each frame.
void ScrollRows(benchmark::State& state) {
    Engine::Start({.size = {1280, 800}, .assets = "assets", .isHidden = true});
    std::string rows;
    for (int i = 0; i < 500; ++i) {
        rows +=
            "<object name='Row' size='1952 120'><Image color='card' radius='36'/>"
            "<object name='Icon' position='-900 0' size='72 72'><Image sprite='art/coin.svg'/></object>"
            "<object name='Label' size='1600 60'><Text color='ink' text='Bo has read book number " +
            std::to_string(i) + " to its end'/></object></object>";
    }
    Scene::LoadFile(
        WriteScene("<object name='List' anchor='0 0 1 1' size='0 0'><Image color='paper'/><RectMask/>"
                   "<object name='Rows' anchor='0.5 1' pivot='0.5 1' size='1952 66000'>"
                   "<VerticalLayout spacing='12' controlsWidth='false' controlsHeight='false'/>" +
                   rows + "</object></object>"));
    // Ten frames go by untimed, so that the work of the first ones doesn't weigh on the scrolling.
    for (int i = 0; i < 10; ++i) RunFrame();
    // From the canvas down to List and then to Rows, the object that moves.
    RectTransform& content = Scene::GetRoots().at(0)->GetChild(0).GetChild(0).GetRect();
    std::vector<double> times;
    for (auto _ : state) {
        // 300 frames move the list by 12,000 units. 500 rows of 120 with 499 gaps of 12 are 65,988
        // units high, so the rows don't run out.
        content.SetAnchoredPosition(content.GetAnchoredPosition() + Vec2{0, 40});
        times.push_back(RunFrame());
    }
    std::sort(times.begin(), times.end());
    state.counters["median"] = times[times.size() / 2];
    // Of 300 sorted times this is number 270 counted from 0, so 29 entries lie behind it and a few
    // outliers don't decide the figure.
    state.counters["slowest"] = times[times.size() * 9 / 10];
    Engine::Stop();
}
BENCHMARK(ScrollRows)->Unit(benchmark::kMillisecond)->Iterations(300)->UseRealTime();

BENCHMARK_MAIN();
