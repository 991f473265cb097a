// A child with 10,000 readings that the server hasn't taken, among 2,000 books: from opening the dashboard
// until it is drawn at 1280 x 800.

#include <benchmark/benchmark.h>

#include "InApp.h"
#include "local_db/DatabaseTables.h"

namespace {

constexpr int readingCount = 10'000;

// Needs a signed-in user and at least one book, so it runs as the preparation, once the library is
// on the screen.
void AddReadings() {
    DatabaseTables& tables = DatabaseTables::Get();
    const auto books = tables.mBookTable.GetAll();
    // Counts down, so the oldest reading comes first: it began 6,000,000 seconds, about 69 days,
    // ago and the last one 600 seconds ago.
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

void OpenDashboard(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        // Leaves the dashboard while the clock stands, so that each pass opens it from another
        // screen.
        InApp::Show("VoiceRecordingDetails");
        Driver::RunFrames(15);
        state.ResumeTiming();
        InApp::Show("Dashboard", nullptr, 0);
    }
}
// Benchmarks run in the order of registration, so this single pass gets the first opening.
BENCHMARK(OpenDashboard)->Name("AtFirst")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenDashboard)->Name("Again")->Iterations(5)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    return InApp::Run({.books = "2000",
                       .rules = R"([{"call": "POST mobile/child/12/readBook", "times": -1, "status": 500}])",
                       .prepare = AddReadings});
}
