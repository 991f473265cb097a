// The catalogue as the server sends it and the local table keeps it: 20,000 books.
#include <benchmark/benchmark.h>

#include "base/Json.h"
#include "data_model/catalogue/Book.h"

namespace {

Record<Model::ImageUrlV2> MakeCover(const std::string& id) {
    Model::ImageUrlV2 cover;
    cover.url = "https://media.example/covers/" + id;
    cover.versions = Model::ImageSizes{"_original", "_optimal", "_xl", "_m", "_s", "_wide"};
    cover.extension = "webp";
    return std::make_shared<const Model::ImageUrlV2>(cover);
}

Records<Model::Book> MakeBooks() {
    std::vector<Model::Book> books(20'000);
    for (std::size_t i = 0; i < books.size(); ++i) {
        Model::Book& book = books[i];
        book.id = std::to_string(i);
        book.title = "The umbrella that was much too large " + *book.id;
        book.description = "Rain falls on the meadow, and everybody who lives there wants to keep dry.";
        book.author = book.illustratorName = book.narratorName = "Somebody Wellknown";
        book.coverUrls = book.coverTallUrls = book.coverShortUrls = MakeCover(*book.id);
        book.terms = {"12", "34", "56", "78"};
        book.relatedBookIds = {"1", "2", "3"};
        book.numberOfPages = 24;
        book.narrationTime = 301.5f;
        book.wordCount = 420;
        book.lrrVersion = "3";
        book.mediaUrl = "https://media.example/books/" + *book.id + ".lrr";
        book.publishedAt = DateTime::FromDate(2024, 5, 1, 10, 0, 0, DateTime::Zone::Utc);
    }
    return Share(std::move(books));
}

void Read(benchmark::State& state, const std::string& text) {
    for (auto _ : state) benchmark::DoNotOptimize(Json::Read<Records<Model::Book>>(text));
    state.SetBytesProcessed(static_cast<std::int64_t>(text.size()) * state.iterations());
}

// Without the members that the program adds.
void ReadAnswer(benchmark::State& state) {
    std::string text = "[";
    for (const auto& book : MakeBooks()) {
        std::string one = Json::Write(*book, {.hasNulls = false});
        for (auto links = one.find(",\"original\":\"http"); links != std::string::npos;) {
            one.erase(links, one.find('}', links) - links);
            links = one.find(",\"original\":\"http", links);
        }
        text += (text.size() > 1 ? "," : "") + one;
    }
    Read(state, text + "]");
}
BENCHMARK(ReadAnswer)->Unit(benchmark::kMillisecond);

void ReadFile(benchmark::State& state) { Read(state, Json::Write(MakeBooks(), {.isIndented = true})); }
BENCHMARK(ReadFile)->Unit(benchmark::kMillisecond);

void WriteFile(benchmark::State& state) {
    const auto books = MakeBooks();
    for (auto _ : state) benchmark::DoNotOptimize(Json::Write(books, {.isIndented = true}));
}
BENCHMARK(WriteFile)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
