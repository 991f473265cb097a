#include <SDL_video.h>
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <chrono>
#include <ctime>
#include <thread>

#include "Engine.h"
#include "Resident.h"
#include "base/Background.h"
#include "base/Files.h"
#include "draw/Pictures.h"
#include "engine/net/LoopbackServer.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterScreen.h"
#include "screens/framework/pictures/ImagePresenter.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/library/ShelfBook.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

namespace {

using Time = std::chrono::steady_clock;
using Milliseconds = std::chrono::duration<double, std::milli>;

std::string serverAddress;
Ref<ScrollView> view;

}  // namespace

namespace Query {

static std::shared_ptr<UIModel> LongShelf() {
    constexpr float heights[] = {400, 488.5f, 311.5f, 400, 311.5f, 488.5f, 400};
    auto shelf = std::make_shared<UIModel>();
    for (int i = 0; i < 2000; ++i) {
        auto& tile = shelf->AddItem<ScreenModel::ShelfBook>();
        tile.title = (i % 3 ? "The Other Sock " : "Stories for the long evening ") + std::to_string(i);
        tile.coverImage.url = serverAddress + std::to_string(i);
        tile.customCoverWidth = 400;
        tile.customCoverHeight = tile.originalCoverHeight = heights[i % 7];
        tile.hasNewSign = i % 5 == 0;
        tile.hasReadSign = i % 4 == 1;
        tile.inProgress = i % 6 == 2;
        tile.progress = 0.4f;
    }
    return shelf;
}
REGISTER_QUERY(LongShelf, ScreenModel::ShelfBook);

}  // namespace Query

namespace {

std::string MakeCover(const std::string& folder) {
    const Subscriber owner;
    Pictures::Save(owner, Pictures::Read("assets/art/bo-reading.svg", 800), folder + "/cover.jpg",
                   [](bool) {});
    Background::Wait();
    return *Files::Read(folder + "/cover.jpg");
}

void OpenScreen(const std::string& folder) {
    Files::Write(folder + "/scene.xml", R"(<scene>
        <object name="Services"><TranslationManager/><PresenterSourceManager/><LazyLoader/></object>
        <object name="Shelf">
            <Canvas scaleFactor="0.625"/><PresenterScreen/><Image color="paper"/>
            <use template="ScrollView" anchor="0 0 1 1" size="0 0">
                <ScrollView isHorizontal="false" content="CoverGrid"/>
                <object name="Viewport"><use template="CoverGrid" query="LongShelf"/></object>
            </use>
        </object></scene>)");
    Scene::LoadFile(folder + "/scene.xml");
    FrameLoop::RunFrame(0);
    Scene::GetRoots().at(1)->Get<PresenterScreen>()->Load(nullptr);
    view = Scene::GetRoots().at(1)->GetBelow<ScrollView>();
}

double GetThreadTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

struct Frames {
    std::vector<double> times;      // until every pixel is drawn
    std::vector<double> mainTimes;  // the main thread's own work, which a loaded machine hardly changes
    int seenTiles = 0;
    int bareTiles = 0;

    // At the program's pace, so that covers have the time to arrive that they really have.
    void Run() {
        static const auto finish = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
        const auto start = Time::now();
        const double threadStart = GetThreadTime();
        FrameLoop::RunFrame(1.0f / 30);
        finish();
        times.push_back(Milliseconds(Time::now() - start).count());
        mainTimes.push_back(GetThreadTime() - threadStart);
        for (const auto* cover : view->GetObject().GetAllBelow<ImagePresenter>()) {
            const Rect rect = cover->GetRect().GetScreenRect();
            if (rect.Top() < 0 || rect.y > 800) continue;
            ++seenTiles;
            bareTiles += cover->GetLoadedImageUrl().empty();
        }
        std::this_thread::sleep_until(start + std::chrono::microseconds(33'333));
    }

    void Report(benchmark::State& state) {
        std::ranges::sort(times);
        std::ranges::sort(mainTimes);
        state.counters["median"] = times[times.size() / 2];
        state.counters["longest"] = times.back();
        state.counters["main median"] = mainTimes[times.size() / 2];
        state.counters["main longest"] = mainTimes.back();
        state.counters["% without cover"] = 100.0 * bareTiles / seenTiles;
        state.counters["resident MB"] = Resident();
        state.counters["heap in use MB"] = double(mallinfo2().uordblks) / 1e6;
    }
};

void Open(benchmark::State& state) {
    Frames frames;
    for (auto _ : state) {
        for (int before = -1; before != frames.bareTiles;) {
            before = frames.bareTiles;
            frames.Run();
        }
    }
    frames.Report(state);
}
BENCHMARK(Open)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

// A new fling twice a second, at that many canvas units a second, over a quarter of the list or for 20
// seconds.
void Fling(benchmark::State& state) {
    Frames frames;
    const float end = view->GetVerticalPosition() - 0.24f;
    for (auto _ : state) {
        for (int frame = 0; frame < 600 && view->GetVerticalPosition() > end; ++frame) {
            if (frame % 15 == 0) view->SetVelocity({0, float(state.range())});
            frames.Run();
        }
    }
    frames.Report(state);
}
BENCHMARK(Fling)->Arg(3000)->Arg(8000)->Arg(8000)->Arg(8000)->Iterations(1)->Unit(benchmark::kMillisecond);

void StandStill(benchmark::State& state) {
    view->StopMovement();
    for (int i = 0; i < 90; ++i) Frames().Run();
    for (auto _ : state) FrameLoop::RunFrame(1.0f / 30);
}
BENCHMARK(StandStill)->Iterations(1000)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    char name[] = "/tmp/long-shelf-XXXXXX";
    const std::string folder = mkdtemp(name);
    Engine::Start({.size = {1280, 800}, .assets = "assets", .data = folder, .isHidden = true});
    const std::string cover = MakeCover(folder);
    LoopbackServer server([&](const std::string&, LoopbackServer::Connection& client) {
        std::this_thread::sleep_for(std::chrono::milliseconds(40));
        client.Answer("200 OK", cover);
    });
    serverAddress = server.GetAddress();
    OpenScreen(folder);
    benchmark::RunSpecifiedBenchmarks();
    Engine::Stop();
    Files::Remove(folder);
}
