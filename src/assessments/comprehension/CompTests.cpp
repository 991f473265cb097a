/*
 * Answers what the rest of the feature asks about comprehension tests: which ones a child has,
 * their titles, books and covers, and how they were scored. It keeps no state and reads the local
 * tables at each call. Finding a test and scoring it build on the listing and on the right index,
 * so a change to either reaches the cards, the form and the review.
 */
#include "assessments/comprehension/CompTests.h"

#include <algorithm>

#include "base/Numbers.h"
#include "data_model/catalogue/Book.h"
#include "data_model/catalogue/BookPlaylists.h"
#include "local_db/LocalData.h"
#include "session/DashboardChild.h"

Records<Model::CompTest> CompTests::GetAll(const std::string& childId) {
    // Tests without questions are left out here, and callers rely on that when they read the first
    // question.
    return LocalData::compTestsTable().SelectItems(
        [&](const Model::CompTest& test) { return test.userId == childId && !test.questions.empty(); });
}

Record<Model::CompTest> CompTests::Find(const std::string& testId) {
    const auto child = DashboardChild::GetTarget();
    if (!child) return nullptr;
    for (const auto& test : GetAll(child->GetId())) {
        // Compared as text, so an id that is no number simply finds nothing.
        if (std::to_string(test->testId) == testId) return test;
    }
    return nullptr;
}

std::string CompTests::GetTitle(const Model::CompTest& test) {
    // A test is written in one language, the catalogue in all.
    const auto playlist =
        test.playlistID ? LocalData::bookPlaylistsTable().GetById(*test.playlistID) : nullptr;
    return playlist && playlist->title ? *playlist->title : test.title.value_or("");
}

int CompTests::GetRightIndex(const Model::CompQuestion& question) {
    // The match must be exact, and the first of equal options wins. A missing answer equals no
    // option.
    const auto right = std::find(question.options.begin(), question.options.end(), question.answer);
    return right == question.options.end() ? -1 : static_cast<int>(right - question.options.begin());
}

int CompTests::GetScore(const Model::CompTest& test) {
    if (!test.IsAnswered()) return 0;
    const auto& results = *test.results;
    int right = 0;
    // Stops at the shorter list, so a result without a question earns nothing.
    for (std::size_t i = 0; i < std::min(results.size(), test.questions.size()); ++i) {
        if (results[i].answer == GetRightIndex(test.questions[i])) ++right;
    }
    // Divided by the number of results: 2 right of 3 is 66.67 and gives 67.
    return Numbers::Round(static_cast<float>(right * 100) / static_cast<float>(results.size()));
}

std::vector<int> CompTests::GetBookIds(const Model::CompTest& test) {
    std::vector<int> ids;
    for (const auto& question : test.questions) {
        // Keeps the order in which the books first appear: 7, 4, 7 gives 7, 4.
        if (std::ranges::count(ids, question.bookId) == 0) ids.push_back(question.bookId);
    }
    return ids;
}

DynamicImage CompTests::GetCover(int bookId) {
    const auto book = LocalData::bookTable().GetById(std::to_string(bookId));
    return book ? DynamicImage(book->coverUrls) : DynamicImage();
}
