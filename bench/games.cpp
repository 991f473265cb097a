// Opening each page of the book of games: the longest frame, all but the drawing and the decoding of
// pictures. tools/pack-books games; build/release/bench/bench_games
#include <benchmark/benchmark.h>

#include <chrono>

#include "base/Background.h"
#include "base/Folders.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Page.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"

namespace {

constexpr float frame = 1.0f / 30;
constexpr int framesToWatch = 90;  // from the request to the end of all that a game shows at its start

double RunFrame() {
    Background::Wait();
    const auto start = std::chrono::steady_clock::now();
    FrameLoop::RunFrame(frame);
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

double Open(int page) {
    double longest = 0;
    Book::Instance->LoadPage(page);
    for (int i = 0; i < framesToWatch; ++i) longest = std::max(longest, RunFrame());
    return longest;
}

void OpenPage(benchmark::State& state) {
    const auto page = static_cast<int>(state.range(0));
    state.SetLabel(Book::Instance->GetData()->pages[static_cast<std::size_t>(page)]->name);
    double longest = 0;
    for (auto _ : state) {
        Open(page == 0 ? 1 : 0);
        longest = std::max(longest, Open(page));
    }
    state.counters["longest_frame_ms"] = longest;
}

int CountPages() {
    Folders::SetAssets("assets");
    Scene::Load("book");
    RunFrame();
    Book::Instance->Load("build/books/games", "", 0);
    const auto& data = Book::Instance->GetData();
    return data ? static_cast<int>(data->pages.size()) : 0;
}

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    if (const int count = CountPages(); count > 0) {
        benchmark::RegisterBenchmark("OpenPage", OpenPage)
            ->DenseRange(0, count - 1)
            ->Unit(benchmark::kMillisecond);
    }
    benchmark::RunSpecifiedBenchmarks();
    Scene::Clear();
}
