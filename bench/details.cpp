// Opening a book's details with its similar books, until they are drawn at 1280 x 800, for a child who has
// read 200 books. Run from the project's folder: bench_details [BOOKS], 2000 unless said.

#include <benchmark/benchmark.h>

#include "InApp.h"
#include "data_model/catalogue/Book.h"
#include "data_model/providers/IBookUserDataTable.h"
#include "local_db/LocalData.h"
#include "screens/framework/QueryParamList.h"
#include "screens/framework/queries/PresenterSourceManager.h"

namespace {

// Both the number of rows in the made-up answer and the least that OpenDetails wants to find
// before it measures.
constexpr std::size_t booksRead = 200;

// Row i belongs to book InApp::firstMadeUpBook + i, and that number serves as the row's id too, so
// no two rows share one.
std::string MakeRules() {
    std::vector<Model::BookUserData> rows(booksRead);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        rows[i].id = rows[i].bookId = std::to_string(InApp::firstMadeUpBook + i);
        rows[i].pagesVisited = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12};
        rows[i].timeSpent = 600;
    }
    return InApp::AnswerWith("GET mobile/child/12/bookUserData", Json::Write(rows));
}

void OpenDetails(benchmark::State& state) {
    // With fewer rows the times would be those of a child who has read less, so the run ends with
    // an error instead of a number.
    if (LocalData::bookUserDataTable().GetAllActiveUserData().size() < booksRead)
        return state.SkipWithError("the child's books didn't arrive");
    const auto books = LocalData::bookTable().GetAll();
    std::size_t turn = 0;
    for (auto _ : state) {
        // Steps of 97 spread the openings over the catalogue: with 2000 books the 20 runs take the
        // indexes 0, 97, 194 and so on up to 1843, none of them twice.
        const std::string id = books[turn++ * 97 % books.size()]->GetId();
        InApp::Show("BookDetails", QueryParamList::Of("BookDetails", {{"bookId", id}}));
    }
    state.counters["books"] = static_cast<double>(books.size());
}
// Registered before the longer run, so that its single iteration is the first opening of all.
// Changing the order would change what both names mean.
BENCHMARK(OpenDetails)->Name("OpenDetailsAtFirst")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenDetails)->Iterations(20)->Unit(benchmark::kMillisecond);

// Runs the two queries without showing a screen, which tells their share of the time that
// OpenDetails needs.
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
    // Initialize has taken the library's own flags out of argv by now, so the first argument left
    // is the number of books.
    return InApp::Run({.books = argc > 1 ? argv[1] : "2000", .rules = MakeRules(), .settlingSeconds = 5});
}
