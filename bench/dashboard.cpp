// A child with 10,000 readings that the server hasn't taken, among 2,000 books: from opening the dashboard
// until it is drawn at 1280 x 800.

#include <benchmark/benchmark.h>

#include <iostream>
#include <sstream>

#include "Engine.h"
#include "api/engine/SettingsFile.h"
#include "app/driver/EarlierRun.h"
#include "app/driver/ServiceProcess.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "draw/Screen.h"
#include "driver/Driver.h"
#include "local_db/DatabaseTables.h"
#include "scene/FrameLoop.h"
#include "screens/framework/navigation/PresenterNavigator.h"

namespace {

constexpr int readingCount = 10'000;

void AddReadings() {
    DatabaseTables& tables = DatabaseTables::Get();
    const auto books = tables.mBookTable.GetAll();
    for (int i = readingCount; i > 0; --i) {
        const auto reading = std::make_shared<Model::BookReadingData>();
        reading->userId = tables.mUserTable.GetActiveUser()->id;
        reading->bookId = books[static_cast<std::size_t>(i) % books.size()]->id;
        reading->startedAt = Clock::GetNow().AddSeconds(-600.0 * i);
        reading->duration = 120;
        reading->pagesVisited = {0, 1, 2};
        tables.mBookReadingDataTable.SendData(reading, false);
    }
}

void Show(const char* screen, int tab) {
    PresenterNavigator::OpenScreen(screen, nullptr, tab);
    FrameLoop::RunFrame(Driver::frameLength);
    Screen::Read();
}

void OpenDashboard(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        Show("VoiceRecordingDetails", -1);
        Driver::RunFrames(15);
        state.ResumeTiming();
        Show("Dashboard", 0);
    }
}
BENCHMARK(OpenDashboard)->Name("AtFirst")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenDashboard)->Name("Again")->Iterations(5)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    char name[] = "/tmp/many-readings-XXXXXX";
    const std::string folder = mkdtemp(name);
    Folders::SetData(folder);
    const ServiceProcess service(SERVICE, {"--file", folder + "/service.json", "--books", "2000"});
    setenv(serviceVariable, service.GetAddress().c_str(), true);
    service.SetRules(R"([{"call": "POST mobile/child/12/readBook", "times": -1, "status": 500}])");
    const auto child = service.FindPerson("theo");
    EarlierRun::SignIn(child.username, child.password, Translations::Lang::en);

    Engine::Start({.size = {1280, 800}, .isHidden = true});
    Screen::DrawOnRead();
    std::istringstream start("start\nuntil 20 Navigator activeScreen Library\nrun 1");
    const bool hasStarted = Driver::Run(start, "start", std::cout, std::cerr);
    if (hasStarted) {
        AddReadings();
        benchmark::RunSpecifiedBenchmarks();
    }
    Engine::Stop();
    Files::Remove(folder);
    return hasStarted ? 0 : 1;
}
