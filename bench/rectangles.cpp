// A page of 50 graphics among ten hidden screens: what stands still, moves, changes, opens and is laid out.
#include <benchmark/benchmark.h>

#include "scene/ComponentType.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/CanvasGroup.h"
#include "ui/CanvasOrder.h"
#include "ui/Graphic.h"
#include "ui/LayoutElement.h"
#include "ui/LineLayout.h"
#include "ui/RectTransform.h"

namespace {

// A graphic with an empty mesh, so that the times show the work on rectangles and order and not
// that of making shapes.
class Picture : public Graphic {
    void FillMesh(Mesh&) override {}
};
REGISTER_COMPONENT(Picture);

// The scene that most of the benchmarks here start from: ten hidden screens with 1,000 layers
// together, and a visible one with 50. The hidden ones are there to show whether they cost
// anything. An object of this class owns the whole scene, so there should be one at a time.
class Page {
public:
    Page() {
        mRoot.Add<Canvas>();
        for (int i = 0; i < 10; ++i) AddScreen(100).SetActive(false);
        mScreen = &AddScreen(50);
    }
    // Clears everything in the scene, also what a benchmark has added to it. References to its
    // objects end here.
    ~Page() { Scene::Clear(); }

    SceneObject& GetScreen() { return *mScreen; }

private:
    SceneObject& AddScreen(int count) {
        SceneObject& screen = SceneObject::Create("Screen", &mRoot);
        for (int i = 0; i < count; ++i) {
            SceneObject& layer = SceneObject::Create("Layer", &screen);
            layer.Add<CanvasGroup>();
            SceneObject::Create("Picture", &layer).Add<Picture>();
        }
        return screen;
    }

    // Initialized before the constructor's body runs, which already adds the screens to it.
    SceneObject& mRoot = SceneObject::Create("Canvas");
    SceneObject* mScreen = nullptr;
};

void StandStill(benchmark::State& state) {
    Page page;
    // Nothing has changed since the last time, so this is the price of merely asking for the
    // order.
    for (auto _ : state) benchmark::DoNotOptimize(CanvasOrder::Get().data());
}
BENCHMARK(StandStill);

void MoveTwentyLayers(benchmark::State& state) {
    Page page;
    float x = 0;
    for (auto _ : state) {
        // A new value in each run, so that the twenty layers really move and turn; setting the
        // same one again might cost less.
        ++x;
        for (std::size_t i = 0; i < 20; ++i) {
            SceneObject& layer = page.GetScreen().GetChild(i);
            layer.GetRect().SetAnchoredPosition({x, 0});
            layer.GetRect().SetRotation(x);
        }
        benchmark::DoNotOptimize(CanvasOrder::Get().data());
    }
}
BENCHMARK(MoveTwentyLayers);

void SwitchOneLayer(benchmark::State& state) {
    Page page;
    SceneObject& layer = page.GetScreen().GetChild(0);
    for (auto _ : state) {
        // Hides the layer in one run and shows it in the next, so the time is the mean of both.
        layer.SetActive(!layer.IsActive());
        benchmark::DoNotOptimize(CanvasOrder::Get().data());
    }
}
BENCHMARK(SwitchOneLayer);

void OpenScreen(benchmark::State& state) {
    Page page;
    for (auto _ : state) {
        // Opening and closing take turns here as well, this time for a screen with all its 50
        // layers.
        page.GetScreen().SetActive(!page.GetScreen().IsActive());
        benchmark::DoNotOptimize(CanvasOrder::Get().data());
    }
}
BENCHMARK(OpenScreen);

void SwitchInManyScreens(benchmark::State& state) {
    Page page;
    for (int i = 0; i < 50; ++i) {
        // Each copy gets two more copies of the visible screen inside it, so it holds 150 layers,
        // and the 50 copies hold 7,500. They are hidden before they are filled, so none of that is
        // ever shown.
        SceneObject& screen = page.GetScreen().Copy(page.GetScreen().GetParent());
        screen.SetActive(false);
        for (int k = 0; k < 2; ++k) page.GetScreen().Copy(&screen);
    }
    SceneObject& layer = page.GetScreen().GetChild(0);
    for (auto _ : state) {
        layer.SetActive(!layer.IsActive());
        // A frame of no length, unlike in SwitchOneLayer, so that work a frame does across all the
        // screens would show up.
        FrameLoop::RunFrame(0);
        benchmark::DoNotOptimize(CanvasOrder::Get().data());
    }
}
BENCHMARK(SwitchInManyScreens);

// The source and its 49 children are 50 objects, each with a rectangle and a CanvasGroup, which
// makes the hundred.
void CopyHundredComponents(benchmark::State& state) {
    SceneObject& source = SceneObject::Create("Source");
    source.Add<CanvasGroup>();
    for (int i = 0; i < 49; ++i) SceneObject::Create("Child", &source).Add<CanvasGroup>();
    for (auto _ : state) {
        source.Copy(nullptr).Destroy();
        state.PauseTiming();
        // Lets the program finish with the destroyed copy, outside the measured time. Otherwise
        // the copies of all the runs could pile up.
        FrameLoop::RunFrame(0);
        state.ResumeTiming();
    }
    Scene::Clear();
}
BENCHMARK(CopyHundredComponents);

// A list of 100 rows with three cells each. In each run one cell grows by 1, starting with a
// height of 11, and the list has to be laid out again.
void LayOutList(benchmark::State& state) {
    Page page;
    SceneObject& list = SceneObject::Create("List", &page.GetScreen());
    list.Add<VerticalLayout>();
    for (int i = 0; i < 100; ++i) {
        SceneObject& row = SceneObject::Create("Row", &list);
        row.Add<HorizontalLayout>();
        for (int k = 0; k < 3; ++k) {
            SceneObject::Create("Cell", &row).Add<LayoutElement>().SetPreferredSize({10, 10});
        }
    }
    auto& cell = *list.GetBelow<LayoutElement>();
    float height = 10;
    for (auto _ : state) {
        cell.SetPreferredSize({10, ++height});
        // Asks for the last row, because its place depends on the heights of all the rows above
        // it. A row further up could be answered with less work.
        benchmark::DoNotOptimize(list.GetChild(99).GetRect().GetPosition());
    }
}
BENCHMARK(LayOutList);

}  // namespace

BENCHMARK_MAIN();
