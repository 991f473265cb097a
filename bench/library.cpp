// The library and the search of a child who has read 200 books: from the touch until the screen is drawn at
// 1280 x 800. The first argument is the size of the catalogue, 2000 without one.

#include <benchmark/benchmark.h>

#include <numeric>

#include "InApp.h"
#include "ListFrames.h"
#include "data_model/children/BookUserData.h"
#include "library/order/OrderedView.h"
#include "library/search/Search.h"
#include "scene/SceneObject.h"

namespace {

constexpr std::size_t readCount = 200;

// Row i decides by its number what the child has done: every fourth book is a favourite, 50 in
// all, and every fifth was left after two pages, 40 in all. The others have 13 pages visited.
std::string MakeRules() {
    std::vector<Model::BookUserData> rows(readCount);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        rows[i].bookId = std::to_string(InApp::firstMadeUpBook + i);
        rows[i].userId = "12";
        rows[i].favourite = i % 4 == 0;
        rows[i].timeSpent = 3600.0f;
        // The number is the length of the new list, not a value in it. The next line then fills in
        // 0 and 1, or 0 to 12.
        rows[i].pagesVisited.emplace(i % 5 == 0 ? 2 : 13);
        std::iota(rows[i].pagesVisited->begin(), rows[i].pagesVisited->end(), 0);
    }
    return InApp::AnswerWith("GET mobile/child/12/bookUserData", R"({"list": )" + Json::Write(rows) + "}");
}

// Each step is taken from where `prepare` has left the program, and ends when no search runs any more.
void Measure(benchmark::State& state, const std::string& prepare, const std::function<void()>& step) {
    for (auto _ : state) {
        state.PauseTiming();
        // Outside the measured time: the script brings the program to the same place before each
        // run, and half a second lets what it has set off go by. The read after it keeps the
        // drawing of that screen out of the step's time.
        InApp::Drive(prepare + "\nrun 0.5");
        Screen::Read();
        state.ResumeTiming();
        step();
        // At least one frame runs, even after a step that starts no search, such as changing the
        // tab.
        do FrameLoop::RunFrame(Driver::frameLength);
        while (Search::Instance->IsSearching());
        Screen::Read();
    }
}

// The library keeps copies of `prepare` and `step` and calls Measure with them later, when the
// benchmarks run.
void Add(const std::string& name, const std::string& prepare, const std::function<void()>& step) {
    benchmark::RegisterBenchmark(name.c_str(), Measure, prepare, step)
        ->Iterations(5)
        ->Unit(benchmark::kMillisecond);
}

// Through the books of all levels, while their covers arrive.
void Fling(benchmark::State& state, float speed) {
    ChosenLevels::library.Set(ChosenLevel::all);
    // By way of Search, so that the library is opened from another screen even if the fling before
    // has ended in it.
    InApp::Drive("screen Search\nscreen Library 0\nrun 1");
    Screen::Read();
    // The setting outlasts this function, so it is turned on again below; otherwise later reads
    // would go without drawing.
    Screen::DrawOnRead(false);
    ListFrames frames(*PresenterNavigator::GetPresenterScreen("Library")->GetObject().GetBelow<ScrollView>());
    for (auto _ : state) frames.Fling(speed, 120);
    frames.Report(state);
    Screen::DrawOnRead();
}

void AddAll() {
    // What is made here runs long after AddAll has returned. That is why the lambdas capture by
    // value: a reference to `tab`, `library` or `order` would point to nothing by then.
    const auto library = [](int tab) {
        return [tab] { PresenterNavigator::OpenScreen("Library", nullptr, tab); };
    };
    const auto order = [](OrderedView::OrderBy by) {
        PresenterNavigator::GetPresenterScreen("Library")->GetObject().GetBelow<OrderedView>()->SetOrderedBy(
            by);
    };
    Add("Open", "screen Search", library(0));
    Add("AllLevels", "screen Library 0", [=] {
        // Set within the step and not in `prepare`, so that whatever the change of levels sets off
        // is measured too.
        ChosenLevels::library.Set(ChosenLevel::all);
        library(0)();
    });
    Add("OrderByTitle", "screen Library 0", [=] { order(OrderedView::OrderBy::TitleAsc); });
    // Tab 0 is measured by "Open", so these are 1 to 8.
    for (int tab = 1; tab < 9; ++tab) Add("Tab" + std::to_string(tab), "screen Library 0", library(tab));
    Add("OpenSearch", "screen Library 0", [] {
        ChosenLevels::search.Set(ChosenLevel::all);
        PresenterNavigator::OpenScreen("Search");
    });
    for (const char* text : {"e", "walrus"})
        Add(std::string("SearchFor/") + text, "call Search OnReset\nscreen Search",
            [text] { Search::Instance->SubmitText(text); });
    for (const auto& [name, speed] : {std::pair{"Fling/slowly", 3000.0f}, {"Fling/fast", 8000.0f}})
        benchmark::RegisterBenchmark(name, Fling, speed)->Iterations(1)->Unit(benchmark::kMillisecond);
}

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    // Has to come before Run, since these benchmarks aren't registered by macros before main
    // begins.
    AddAll();
    return InApp::Run({.books = argc > 1 ? argv[1] : "2000", .rules = MakeRules(), .settlingSeconds = 20});
}
