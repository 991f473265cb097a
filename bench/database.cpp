// The local database of a large library: 20,000 books, 2,000 series, 5 children and 10,000 readings.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "LargeCatalogue.h"
#include "ThreadTime.h"
#include "api/engine/ServiceSettings.h"
#include "base/Background.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "device/Device.h"
#include "local_db/DatabaseTables.h"
#include "local_db/core/LocalFileLoader.h"
#include "net/HttpClient.h"
#include "scene/FrameLoop.h"
#include "tests/engine/net/LoopbackServer.h"

namespace {

using Translations::Lang;

constexpr int seriesCount = 2'000, childCount = 5, readingCount = 10'000;

DateTime GetNow() { return Clock::GetNow(); }

// Writes into the data folder, so Folders::SetData has to come first.
template <class T>
void Save(const std::string& name, const T& file) {
    LocalFileLoader::SaveData(Folders::GetData() + "/" + name, Json::Write(file, {.isIndented = true}));
}

// Puts all items under one language, keyed by their ids. Of two items with the same id the later
// one would win.
template <class T>
LanguageTableFile<T> MakeLanguageFile(const Records<T>& items) {
    auto byId = std::make_shared<OrderedMap<std::string, Record<T>>>();
    for (const auto& item : items) (*byId)[item->GetId()] = item;
    LanguageTableFile<T> file;
    file.mElements[Lang::cn] = byId;
    return file;
}

// Goes round the children: 0 and 5 both give "child0". Numbering 10,000 readings this way gives
// each child 2,000.
std::string ChildId(int number) { return "child" + std::to_string(number % childCount); }

void SaveCatalogue() {
    Save("TableV2Book.json", MakeLanguageFile(LargeCatalogue::MakeBooks()));
    std::vector<Model::BookSeries> series(seriesCount);
    for (std::size_t i = 0; i < series.size(); ++i) {
        series[i].id = std::to_string(i);
        series[i].title = "A series";
        // Series 3 gets books 30 to 39. With 2,000 series of ten, each of the 20,000 books is in
        // exactly one.
        for (std::size_t book = i * 10; book < i * 10 + 10; ++book)
            series[i].books.push_back(std::to_string(book));
    }
    Save("TableBookSeries.json", MakeLanguageFile(Share(std::move(series))));
    Model::Whitelist whitelist;
    whitelist.id = "whitelist";
    // The step is 1 from an even number and 2 from an odd one, so this visits 0, 1, 3, 5 and so on
    // to 19,999: 10,001 books, about half of the catalogue.
    for (int i = 0; i < LargeCatalogue::bookCount; i += 1 + i % 2)
        whitelist.bookIds.push_back(std::to_string(i));
    Save("TableWhitelist.json", MakeLanguageFile(Share(std::vector{whitelist})));
}

// Saves a parent with five children, and then, for each reading, an entry in the log and one in
// the children's book data. The ids must match those of the catalogue, whose books are numbered
// from 0.
void SaveFamily() {
    UserFile users;
    auto parent = std::make_shared<Model::User>();
    parent->id = users.lastUserId = "parent";
    users.mElements = {parent};
    for (int i = 0; i < childCount; ++i) {
        auto child = std::make_shared<Model::Child>();
        child->id = ChildId(i);
        auto level = std::make_shared<Model::Term>();
        // In the made-up catalogue "7" is the first term of books 7, 15, 23 and so on, 2,500 in
        // all.
        level->id = "7";
        child->hiddenLevels = Records<Model::Term>{level};
        users.mElements.push_back(child);
        users.lastChildrenIds.push_back(ChildId(i));
    }
    // The first child is the active one, and also the one whose statistics are asked for below.
    users.lastActiveUserId = ChildId(0);
    Save("TableUser.json", users);

    BookUserDataFile data;
    QueueFile<Model::BookReadingData> queue;
    Records<Model::BookReadingDataTimestamped> log;
    for (int i = 0; i < readingCount; ++i) {
        auto reading = std::make_shared<Model::BookReadingDataTimestamped>();
        reading->id = std::to_string(i);
        reading->userId = ChildId(i);
        reading->bookId = std::to_string(i);
        // One reading a minute, the oldest first: number 0 began 10,000 minutes, nearly seven
        // days, ago and the last one a minute ago.
        reading->startedAt = GetNow().AddSeconds(-60.0 * (readingCount - i));
        reading->duration = 300;
        for (int page = 0; page < 24; ++page) reading->pagesVisited.push_back(page);
        log.push_back(reading);
        // Every tenth reading also waits to be sent, 1,000 in all. The queue gets a copy of the
        // plain type, apart from the log's record.
        if (i % 10 == 0) queue.mElements.push_back(std::make_shared<Model::BookReadingData>(*reading));
        // No two readings are of the same book, so each makes an entry of its own and nothing has
        // to be added up.
        auto known = std::make_shared<Model::BookUserData>();
        known->userId = reading->userId;
        known->bookId = reading->bookId;
        known->pagesVisited = reading->pagesVisited;
        known->timeSpent = 100.0f;
        data.mElements.push_back(known);
    }
    Save("TableBookUserData.json", data);
    Save("SendTableBookReadingData.json", queue);
    Save("TableBookReadingDataCollector.json", log);
}

// Loads the shared tables at the first call and answers the same ones afterwards. Benchmarks call
// it before their loops, so whichever runs first doesn't count the loading. The files must have
// been saved by then.
DatabaseTables& GetTables() {
    static DatabaseTables& tables = []() -> DatabaseTables& {
        DatabaseTables::Get().Initialize();
        return DatabaseTables::Get();
    }();
    return tables;
}

void Start(benchmark::State& state) {
    for (auto _ : state) {
        // Tables of its own in each pass, not the shared ones, so that each pass loads the files
        // anew.
        DatabaseTables tables;
        tables.Initialize();
        benchmark::DoNotOptimize(tables.mBookTable.GetById("1"));
        state.PauseTiming();
        // Work that loading left to other threads ends here, off the clock and before the tables
        // are destroyed. Their destruction comes after the clock resumes and is counted.
        Background::Wait();
        state.ResumeTiming();
    }
}
BENCHMARK(Start)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);

void BooksOfAChild(benchmark::State& state) {
    const DatabaseTables& tables = GetTables();
    for (auto _ : state) benchmark::DoNotOptimize(tables.mBookTable.GetAll());
}
BENCHMARK(BooksOfAChild)->Unit(benchmark::kMillisecond);

void StatisticsOfAChild(benchmark::State& state) {
    const DatabaseTables& tables = GetTables();
    for (auto _ : state) benchmark::DoNotOptimize(tables.mStatisticsProvider.GetStatistics(ChildId(0)));
}
BENCHMARK(StatisticsOfAChild)->Unit(benchmark::kMillisecond);

// What children did with books, put together anew after a refresh.
void BookDataAfterARefresh(benchmark::State& state) {
    DatabaseTables& tables = GetTables();
    for (auto _ : state) {
        // Without this, later passes could be answered from the view that the first had put
        // together.
        tables.mBookUserDataTable.ForgetView();
        benchmark::DoNotOptimize(tables.mBookUserDataTable.GetAciveUserDataByBookId("1"));
        state.PauseTiming();
        // Finishes what the query left in the background, then delivers its answers, so that
        // neither reaches into the next pass. Waiting comes first, because only finished work has
        // answers to deliver.
        Background::Wait();
        Background::DeliverAnswers();
        state.ResumeTiming();
    }
}
BENCHMARK(BookDataAfterARefresh)->Unit(benchmark::kMillisecond);

void SaveOnPause(benchmark::State& state) {
    DatabaseTables& tables = GetTables();
    for (auto _ : state) tables.SaveToDiskDynamic();
}
// By default the library goes by the main thread's processor time, which would leave out waiting
// for the disk and for other threads.
BENCHMARK(SaveOnPause)->Unit(benchmark::kMillisecond)->UseRealTime();

// The longest frame while the server sends a new catalogue.
void LongestFrameOfARefresh(benchmark::State& state) {
    DatabaseTables& tables = GetTables();
    // Written once, before the server that refers to it, so it also outlives the server.
    const std::string books =
        R"({"result":)" + Json::Write(LargeCatalogue::MakeBooks(), {.hasNulls = false}) + "}";
    // Tells three kinds of request apart: the books get the whole catalogue, a question for the
    // latest update gets the present time, and everything else an empty list.
    LoopbackServer server([&](const std::string& request, LoopbackServer::Connection& client) {
        const bool isBooks = request.starts_with("GET /api/mobile/v2/books?");
        const bool isDate = request.find("latestUpdate") != std::string::npos;
        client.Answer("200 OK", isBooks  ? books
                                : isDate ? R"({"result":")" + GetNow().ToIso() + R"("})"
                                         : R"({"result":[]})");
    });
    ServiceSettings::Get().productionAddress = server.GetAddress("/api/");
    // The network is on for this benchmark only. The others run without it, so that no request
    // disturbs them.
    Device::Get().hasNetwork = true;
    double longest = 0;
    for (auto _ : state) {
        tables.mBookTable.ForceRefresh();
        // Runs at least one frame before asking whether anything is busy, and goes on until
        // neither a request nor background work is left.
        do {
            // Processor time of this thread, so that neither waiting nor the work of other threads
            // makes a frame look long.
            const double start = GetThreadMilliseconds();
            FrameLoop::RunFrame(0.033f);
            longest = std::max(longest, GetThreadMilliseconds() - start);
        } while (HttpClient::IsBusy() || Background::IsBusy());
    }
    Device::Get().hasNetwork = false;
    state.counters["longest_ms"] = longest;
}
BENCHMARK(LongestFrameOfARefresh)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(3);

}  // namespace

int main(int count, char** arguments) {
    std::string folder = std::filesystem::temp_directory_path() / "reader-bench-XXXXXX";
    // Replaces the X's in the string itself, so the folder's real name is in it afterwards. On
    // failure the program ends before anything is written.
    if (!mkdtemp(folder.data())) return 1;
    Folders::SetData(folder);
    Device::Get().hasNetwork = false;
    SaveCatalogue();
    SaveFamily();
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
    // Background work may still use the folder, so it has to end before the folder goes.
    Background::Wait();
    std::filesystem::remove_all(folder);
}
