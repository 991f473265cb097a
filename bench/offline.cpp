// A child without a connection, whose 100 readings and 200 games wait to be sent: opening a book's details
// and going back to the library, before and after an hour of it. With that hour's longest frame and its log.

#include <benchmark/benchmark.h>

#include <chrono>

#include "InApp.h"
#include "data_model/results/GameResultKinds.h"
#include "local_db/DatabaseTables.h"

namespace {

constexpr int readingCount = 100;
constexpr int gameCount = 200;
constexpr float step = 0.25f;  // seconds

// Run gets this as its `prepare`. It needs an active user, whose id goes into all the readings and
// results.
void FillQueues() {
    // Before anything is queued, so that nothing can be sent while the queues are being filled.
    InApp::Drive("device network false");
    DatabaseTables& tables = DatabaseTables::Get();
    const std::string child = tables.mUserTable.GetActiveUser()->GetId();
    // Counts down, so that the oldest reading is queued first: the first one began 100 hours ago,
    // the last one an hour ago.
    for (int i = readingCount; i > 0; --i) {
        const auto reading = std::make_shared<Model::BookReadingData>();
        reading->userId = child;
        reading->bookId = "11";
        reading->startedAt = Clock::GetNow().AddSeconds(-3600.0 * i);
        reading->duration = 300;
        reading->pagesVisited = {0, 1, 2, 3, 4, 5, 6, 7};
        tables.mBookReadingDataTable.SendData(reading, false);
    }
    for (int i = 0; i < gameCount; ++i) {
        const auto quiz = std::make_shared<Model::CorrectAndWrongResult>();
        quiz->userId = quiz->readerId = child;
        quiz->bookId = "11";
        quiz->gameTypeId = Model::GamePlayResult::Quiz;
        quiz->numberOfElements = quiz->numberOfCorrectAttempts = 5;
        tables.mGamePlayResultSenderTable.SendData(quiz, false);
    }
}

// Ends in the library, so that the next run opens the book from there again.
void OpenBookAndGoBack(benchmark::State& state) {
    for (auto _ : state) {
        InApp::Show("BookDetails", QueryParamList::Of("BookDetails", {{"bookId", "11"}}));
        InApp::Show("Library");
    }
}

void PassAnHour(benchmark::State& state) {
    using Time = std::chrono::steady_clock;
    std::chrono::duration<double, std::milli> longest{};
    for (auto _ : state) {
        // An hour for the program, not for the clock on the wall: 14,400 frames, one right after
        // the other. A quarter is exact in a float, so the sum reaches 3600 without drifting.
        for (float seconds = 0; seconds < 3600; seconds += step) {
            const auto begin = Time::now();
            FrameLoop::RunFrame(step);
            // The type is named because the clock's difference has another one; it is turned into
            // milliseconds with fractions.
            longest = std::max<decltype(longest)>(longest, Time::now() - begin);
        }
    }
    state.counters["longest frame"] = longest.count();
    // The size of the whole log, not just of what the hour has added. It is 0 if the log can't be
    // read.
    state.counters["log in KB"] =
        static_cast<double>(Files::Read(Folders::GetData() + "/debug.log").value_or("").size()) / 1024;
}

BENCHMARK(OpenBookAndGoBack)->Name("AtFirst")->Iterations(10)->Unit(benchmark::kMillisecond);
// Must stay between the two others: the hour it lets pass is what AtFirst and AfterAnHour are
// compared over.
BENCHMARK(PassAnHour)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenBookAndGoBack)->Name("AfterAnHour")->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    return InApp::Run({.books = "2000", .prepare = FillQueues});
}
