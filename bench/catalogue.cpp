// The catalogue as the server sends it and the local table keeps it: 20,000 books.
#include <benchmark/benchmark.h>

#include "LargeCatalogue.h"
#include "base/ForeignJson.h"

namespace {

using Books = Records<Model::Book>;

// Both formats go through this loop, with the reader passed as a function. The callers make the
// text beforehand, so that isn't timed.
void Read(benchmark::State& state, const std::string& text, Books (*read)(std::string_view)) {
    for (auto _ : state) benchmark::DoNotOptimize(read(text));
    state.SetBytesProcessed(static_cast<std::int64_t>(text.size()) * state.iterations());
}

// Without the members that the program adds.
void ReadAnswer(benchmark::State& state) {
    std::string text = "[";
    for (const auto& book : LargeCatalogue::MakeBooks()) {
        std::string one = Json::Write(*book, {.hasNulls = false});
        // Cuts from the comma before the member up to the next closing brace, which stays:
        // {"a":1,"original":"http:x"} becomes {"a":1}. The search then goes on from the cut, since
        // a book has several such objects.
        for (auto links = one.find(",\"original\":\"http"); links != std::string::npos;) {
            one.erase(links, one.find('}', links) - links);
            links = one.find(",\"original\":\"http", links);
        }
        // While the text is only "[", its size is 1 and no comma is due.
        text += (text.size() > 1 ? "," : "") + one;
    }
    Read(state, text + "]", ForeignJson::Read<Books>);
}
BENCHMARK(ReadAnswer)->Unit(benchmark::kMillisecond);

void ReadFile(benchmark::State& state) {
    Read(state, Json::Write(LargeCatalogue::MakeBooks(), {.isIndented = true}), Json::Read<Books>);
}
BENCHMARK(ReadFile)->Unit(benchmark::kMillisecond);

void WriteFile(benchmark::State& state) {
    // Made outside the loop, so that only the writing is timed.
    const auto books = LargeCatalogue::MakeBooks();
    for (auto _ : state) benchmark::DoNotOptimize(Json::Write(books, {.isIndented = true}));
}
BENCHMARK(WriteFile)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
