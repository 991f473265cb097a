// Opening a book's details with its similar books, until they are drawn at 1280 x 800, for a child who has
// read 200 books. Run from the project's folder: bench_details [BOOKS], 2000 unless said.

#include <benchmark/benchmark.h>

#include <iostream>
#include <sstream>

#include "Engine.h"
#include "api/engine/SettingsFile.h"
#include "app/driver/EarlierRun.h"
#include "app/driver/ServiceProcess.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "data_model/catalogue/Book.h"
#include "data_model/providers/IBookUserDataTable.h"
#include "draw/Screen.h"
#include "driver/Driver.h"
#include "local_db/LocalData.h"
#include "scene/FrameLoop.h"
#include "screens/framework/QueryParamList.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/PresenterSourceManager.h"

namespace {

constexpr std::size_t booksRead = 200;
constexpr std::size_t firstMadeUpBook = 10001;

std::string MakeRules() {
    std::vector<Model::BookUserData> rows(booksRead);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        rows[i].id = rows[i].bookId = std::to_string(firstMadeUpBook + i);
        rows[i].pagesVisited = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12};
        rows[i].timeSpent = 600;
    }
    return R"([{"call": "GET mobile/child/12/bookUserData", "times": -1, "body": )" +
           Json::Write(R"({"result": )" + Json::Write(rows) + "}") + "}]";
}

void OpenDetails(benchmark::State& state) {
    if (LocalData::bookUserDataTable().GetAllActiveUserData().size() < booksRead)
        return state.SkipWithError("the child's books didn't arrive");
    const auto books = LocalData::bookTable().GetAll();
    std::size_t turn = 0;
    for (auto _ : state) {
        const std::string id = books[turn++ * 97 % books.size()]->GetId();
        PresenterNavigator::OpenScreen("BookDetails", QueryParamList::Of("BookDetails", {{"bookId", id}}));
        FrameLoop::RunFrame(Driver::frameLength);
        Screen::Read();
    }
    state.counters["books"] = static_cast<double>(books.size());
}
BENCHMARK(OpenDetails)->Name("OpenDetailsAtFirst")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenDetails)->Iterations(20)->Unit(benchmark::kMillisecond);

void QueriesAlone(benchmark::State& state) {
    for (auto _ : state) {
        PresenterSourceManager::RunQuery("BookDetails");
        PresenterSourceManager::RunQuery("SimilarBooksShelf");
    }
}
BENCHMARK(QueriesAlone)->Iterations(20)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    char name[] = "/tmp/book-details-XXXXXX";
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
    std::istringstream start("start\nuntil 120 Navigator activeScreen Library\nrun 5");
    const bool hasStarted = Driver::Run(start, "start", std::cout, std::cerr);
    Screen::Read();
    if (hasStarted) benchmark::RunSpecifiedBenchmarks();
    Engine::Stop();
    Files::Remove(folder);
    return hasStarted ? 0 : 1;
}
