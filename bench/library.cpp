// The library and the search of a child who has read 200 books: from the touch until the screen is drawn at
// 1280 x 800. The first argument is the size of the catalogue, 2000 without one.

#include <benchmark/benchmark.h>

#include <iostream>
#include <numeric>
#include <sstream>

#include "Engine.h"
#include "api/engine/SettingsFile.h"
#include "app/driver/EarlierRun.h"
#include "app/driver/ServiceProcess.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "data_model/children/BookUserData.h"
#include "draw/Screen.h"
#include "driver/Driver.h"
#include "library/order/OrderedView.h"
#include "library/search/Search.h"
#include "scene/FrameLoop.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"

namespace {

constexpr std::size_t readCount = 200;
constexpr std::size_t firstMadeUpId = 10001;

std::string MakeRules() {
    std::vector<Model::BookUserData> rows(readCount);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        rows[i].bookId = std::to_string(firstMadeUpId + i);
        rows[i].userId = "12";
        rows[i].favourite = i % 4 == 0;
        rows[i].timeSpent = 3600.0f;
        rows[i].pagesVisited.emplace(i % 5 == 0 ? 2 : 13);
        std::iota(rows[i].pagesVisited->begin(), rows[i].pagesVisited->end(), 0);
    }
    return R"([{"call": "GET mobile/child/12/bookUserData", "times": -1, "body": )" +
           Json::Write(R"({"result": {"list": )" + Json::Write(rows) + "}}") + "}]";
}

bool Drive(const std::string& script) {
    std::istringstream lines(script);
    return Driver::Run(lines, "bench", std::cout, std::cerr);
}

// Each step is taken from where `prepare` has left the program, and ends when no search runs any more.
void Measure(benchmark::State& state, const std::string& prepare, const std::function<void()>& step) {
    for (auto _ : state) {
        state.PauseTiming();
        if (!Drive(prepare + "\nrun 0.5")) return state.SkipWithError("the screen didn't open");
        Screen::Read();
        state.ResumeTiming();
        step();
        do FrameLoop::RunFrame(Driver::frameLength);
        while (Search::Instance->IsSearching());
        Screen::Read();
    }
}

void Add(const std::string& name, const std::string& prepare, const std::function<void()>& step) {
    benchmark::RegisterBenchmark(name.c_str(), Measure, prepare, step)
        ->Iterations(5)
        ->Unit(benchmark::kMillisecond);
}

void AddAll() {
    const auto library = [](int tab) {
        return [tab] { PresenterNavigator::OpenScreen("Library", nullptr, tab); };
    };
    const auto order = [](OrderedView::OrderBy by) {
        PresenterNavigator::GetPresenterScreen("Library")->GetObject().GetBelow<OrderedView>()->SetOrderedBy(
            by);
    };
    Add("Open", "screen Search", library(0));
    Add("AllLevels", "screen Library 0", [=] {
        ChosenLevels::library.Set(ChosenLevel::all);
        library(0)();
    });
    Add("OrderByTitle", "screen Library 0", [=] { order(OrderedView::OrderBy::TitleAsc); });
    for (int tab = 1; tab < 9; ++tab) Add("Tab" + std::to_string(tab), "screen Library 0", library(tab));
    Add("OpenSearch", "screen Library 0", [] {
        ChosenLevels::search.Set(ChosenLevel::all);
        PresenterNavigator::OpenScreen("Search");
    });
    for (const char* text : {"e", "walrus"})
        Add(std::string("SearchFor/") + text, "call Search OnReset\nscreen Search",
            [text] { Search::Instance->SubmitText(text); });
}

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    char name[] = "/tmp/large-library-XXXXXX";
    const std::string folder = mkdtemp(name);
    Folders::SetData(folder);
    const ServiceProcess service(
        SERVICE, {"--file", folder + "/service.json", "--books", argc > 1 ? argv[1] : "2000"});
    setenv(serviceVariable, service.GetAddress().c_str(), true);
    service.SetRules(MakeRules());
    const auto child = service.FindPerson("theo");
    EarlierRun::SignIn(child.username, child.password, Translations::Lang::en);

    Engine::Start({.size = {1280, 800}, .isHidden = true});
    Screen::DrawOnRead();
    const bool hasStarted = Drive("start\nuntil 60 Navigator activeScreen Library\nrun 20");
    AddAll();
    if (hasStarted) benchmark::RunSpecifiedBenchmarks();
    Engine::Stop();
    Files::Remove(folder);
    return hasStarted ? 0 : 1;
}
