// The model of a very large shelf, and a screen of 600 presenters that stands still or is refreshed.
#include <benchmark/benchmark.h>

#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterScreen.h"
#include "screens/framework/presenters/TextPresenter.h"
#include "screens/framework/presenters/VisibilityPresenters.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/library/Shelf.h"
#include "screens/models/library/ShelfBook.h"

namespace Query {

// Ids count down from `count` to 1. Without the parameter there are 30 tiles, just as many as
// LoadScreen has rows.
static std::shared_ptr<ScreenModel::Shelf> LargeShelf(const QueryParams& params) {
    auto shelf = std::make_shared<ScreenModel::Shelf>();
    for (int i = params.GetInt("count", 30); i > 0; --i) {
        auto& tile = shelf->AddItem<ScreenModel::ShelfBook>();
        tile.id = std::to_string(i);
        // Too long for the few characters that a std::string usually keeps within itself, so each
        // title costs an allocation, as real ones would.
        tile.title = "The very long title of book " + tile.id;
        tile.coverImage.url = "https://files.example.org/covers/" + tile.id + "-square-medium.png";
        tile.publishedDate = "2030-05-01 10:20:30";
        tile.readable = true;
    }
    return shelf;
}
// The presenters' sources and RunQuery below use this name.
REGISTER_QUERY(LargeShelf, ScreenModel::ShelfBook);

}  // namespace Query

namespace {

// Builds 30 rows of 10 parts with two presenters each, 600 in all, and loads the screen when they
// are all there. The reference it returns holds until the caller clears the scene.
PresenterScreen& LoadScreen() {
    SceneObject& root = SceneObject::Create("Screen");
    root.Add<PresenterSourceManager>();
    for (int row = 0; row < 30; ++row) {
        for (int i = 0; i < 10; ++i) {
            SceneObject& part = SceneObject::Create("Part", &root);
            part.Add<TextPresenter>().textSource.Parse("LargeShelf[1].title");
            part.Add<VisibilityPresenter>().visibilitySource.Parse("LargeShelf[1].readable");
            // The ten parts of a row show the same tile. Rows go from 0 to 29 and so stay within
            // the 30 tiles of the query; more rows would need a larger count.
            for (Presenter* presenter : part.GetAll<Presenter>()) presenter->listIndexes = {row};
        }
    }
    auto& screen = root.Add<PresenterScreen>();
    screen.Load(nullptr);
    return screen;
}

// With freeing the model of the run before.
void ModelOf20000Tiles(benchmark::State& state) {
    // The query runs through a manager in the scene, with no screen or presenter that would use
    // the model, so the time is that of the model alone.
    SceneObject::Create("Queries").Add<PresenterSourceManager>();
    const auto params = std::make_shared<QueryParams>(QueryParams{{"count", 20'000}});
    for (auto _ : state) PresenterSourceManager::RunQuery("LargeShelf", params);
    Scene::Clear();
}
BENCHMARK(ModelOf20000Tiles)->Unit(benchmark::kMillisecond);

// Nothing changes from frame to frame, so this is what 600 presenters cost while they have nothing
// new to show.
void FrameStepsOfPresenters(benchmark::State& state) {
    LoadScreen();
    for (auto _ : state) FrameLoop::RunFrame(1.0f / 30);
    // Needed because the library may call the function more than once; a second screen beside the
    // first would double the work.
    Scene::Clear();
}
BENCHMARK(FrameStepsOfPresenters)->Unit(benchmark::kMillisecond);

// Calls UIRefresh directly and runs no frames, so the work of the frame loop stays out of the
// time.
void Refresh(benchmark::State& state) {
    PresenterScreen& screen = LoadScreen();
    for (auto _ : state) screen.UIRefresh();
    Scene::Clear();
}
BENCHMARK(Refresh)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
