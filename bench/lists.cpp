/*
 * Measures a long shelf of 2,000 tiles while its covers arrive from a server in the same program.
 * main sets up a temporary folder, the engine, one cover and the server, and then opens a screen
 * whose grid is filled by the query LongShelf. The benchmarks share that one screen through `view`
 * and run in the order of their registration: the first waits for the covers in sight, the flings
 * go on from where the one before has left the list, and the last one measures it at rest.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "Engine.h"
#include "ListFrames.h"
#include "base/Background.h"
#include "base/Files.h"
#include "draw/Pictures.h"
#include "engine/net/LoopbackServer.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterScreen.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/library/ShelfBook.h"

namespace {

// The query writes it into the tiles, so main must set it before OpenScreen.
std::string serverAddress;
Ref<ScrollView> view;

}  // namespace

namespace Query {

static std::shared_ptr<UIModel> LongShelf() {
    // Covers of seven heights in turn, 400 on average, so that neighbours in the grid differ in
    // height.
    constexpr float heights[] = {400, 488.5f, 311.5f, 400, 311.5f, 488.5f, 400};
    auto shelf = std::make_shared<UIModel>();
    for (int i = 0; i < 2000; ++i) {
        auto& tile = shelf->AddItem<ScreenModel::ShelfBook>();
        // Every third tile has the long title: 0, 3, 6 and so on.
        tile.title = (i % 3 ? "The Other Sock " : "Stories for the long evening ") + std::to_string(i);
        // An address of its own for each tile, though the server answers them all with the same
        // picture. With one address for all, a single download might do.
        tile.coverImage.url = serverAddress + std::to_string(i);
        tile.customCoverWidth = 400;
        tile.customCoverHeight = tile.originalCoverHeight = heights[i % 7];
        // The signs follow different rhythms, so tiles with several of them occur: tile 5 is both
        // new and read, tile 20 is new and in progress.
        tile.hasNewSign = i % 5 == 0;
        tile.hasReadSign = i % 4 == 1;
        tile.inProgress = i % 6 == 2;
        tile.progress = 0.4f;
    }
    return shelf;
}
// The scene in OpenScreen asks for the query by this name.
REGISTER_QUERY(LongShelf, ScreenModel::ShelfBook);

}  // namespace Query

namespace {

std::string MakeCover(const std::string& folder) {
    const Subscriber owner;
    Pictures::Save(owner, Pictures::Read("assets/art/bo-reading.svg", 800), folder + "/cover.jpg",
                   [](bool) {});
    // The picture is saved in the background. Without waiting, the read below could come before
    // the file is there.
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
    // Root 0 holds the services, root 1 is the shelf. Changing the order of the objects in the
    // scene above would break both lines.
    Scene::GetRoots().at(1)->Get<PresenterScreen>()->Load(nullptr);
    view = Scene::GetRoots().at(1)->GetBelow<ScrollView>();
}

// Until every tile on the screen has its cover.
void Open(benchmark::State& state) {
    ListFrames frames(*view);
    for (auto _ : state) {
        while (frames.Run() > 0) continue;
    }
    frames.Report(state);
}
BENCHMARK(Open)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

void Fling(benchmark::State& state, float speed, int mostFrames = 600) {
    ListFrames frames(*view);
    for (auto _ : state) frames.Fling(speed, mostFrames);
    frames.Report(state);
}
BENCHMARK_CAPTURE(Fling, slowly, 3000, 120)->Iterations(1)->Unit(benchmark::kMillisecond);
// This one and the two after it get the same speed and the same limit of 600 frames. They differ
// in how far down the list already is when they start.
BENCHMARK_CAPTURE(Fling, fast, 8000)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Fling, further, 8000)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Fling, furthest, 8000)->Iterations(1)->Unit(benchmark::kMillisecond);

void StandStill(benchmark::State& state) {
    view->StopMovement();
    // Ninety frames that don't count, in which the covers still on their way can arrive after the
    // last fling.
    for (int i = 0; i < 90; ++i) ListFrames(*view).Run();
    for (auto _ : state) FrameLoop::RunFrame(1.0f / 30);
}
BENCHMARK(StandStill)->Iterations(1000)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    // An array and not a pointer to the text, because mkdtemp writes the folder's real name over
    // the X's.
    char name[] = "/tmp/long-shelf-XXXXXX";
    const std::string folder = mkdtemp(name);
    Engine::Start({.size = {1280, 800}, .assets = "assets", .data = folder, .isHidden = true});
    // Declared before the server, which answers from it by reference, and therefore destroyed
    // after it.
    const std::string cover = MakeCover(folder);
    LoopbackServer server([&](const std::string&, LoopbackServer::Connection& client) {
        // Late on purpose, so that tiles come into sight before their covers do.
        std::this_thread::sleep_for(std::chrono::milliseconds(40));
        client.Answer("200 OK", cover);
    });
    serverAddress = server.GetAddress();
    OpenScreen(folder);
    benchmark::RunSpecifiedBenchmarks();
    Scene::Clear();
    FrameLoop::RunFrame(0);  // drops the open downloads, for which the server would wait
    // The engine has its data in the folder, so it stops before the folder is removed.
    Engine::Stop();
    Files::Remove(folder);
}
