/*
 * Builds what the test's screens display: the introduction with its books, the shelf alone, and
 * the review of the answers. Each query looks up "testId" among the tests of the child on the
 * dashboard and returns an empty model, not null, if there is none. The review pairs questions and
 * results by position, so it depends on both lists having the same order and length.
 */
#include "assessments/comprehension/CompTests.h"
#include "base/Logging.h"
#include "collections/tiles/Tiles.h"
#include "data_model/catalogue/Book.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/assessments/AICompTestQuestion.h"
#include "screens/models/assessments/AICompTestReview.h"

namespace {

// Those that the device knows.
Records<Model::Book> GetBooks(const Model::CompTest& test) {
    Records<Model::Book> books;
    for (const int id : CompTests::GetBookIds(test)) {
        // The numeric id is the table's key in text form. Unknown books are skipped, so the result
        // can be shorter than the list of ids.
        if (auto book = LocalData::bookTable().GetById(std::to_string(id))) books.push_back(std::move(book));
    }
    return books;
}

std::shared_ptr<ScreenModel::Shelf> MakeShelf(const Records<Model::Book>& books) {
    auto shelf = std::make_shared<ScreenModel::Shelf>();
    Query::AddShelfBooks(shelf->items, books, true);
    return shelf;
}

// Only reports questions with odd data. The row is filled in regardless.
void LogOddities(const Model::CompQuestion& question, int chosen) {
    const std::string length =
        "[CompTest] currentQuestion.options.Length : " + std::to_string(question.options.size());
    if (question.answer.value_or("").empty())
        LogInfo("[CompTest] currentQuestion.answer IS NULL OR WHITE SPACE!");
    if (question.options.empty()) LogInfo("[CompTest] currentQuestion.options IS NULL!");
    if (question.options.size() < 4) LogInfo("[CompTest] currentQuestion.options IS LESS THAN 4!\n" + length);
    // `std::ssize` is signed, so a negative index is not turned into a huge number by the
    // comparison and does not end up here.
    if (chosen >= std::ssize(question.options)) {
        LogInfo("[CompTest] currentResults.answer : " + std::to_string(chosen) + "\n" + length +
                "\n[CompTest] currentQuestion.questionId: " + std::to_string(question.questionId));
    }
}

void FillReview(ScreenModel::AICompTestReviewQAItem& row, const Model::CompQuestion& question, int chosen) {
    // -1 if the answer's text equals none of the options. No option is then marked as correct.
    const int right = CompTests::GetRightIndex(question);
    // Guards both ends, since an index can be negative or lie beyond a short list of options.
    const auto exists = [&](int index) { return index >= 0 && index < std::ssize(question.options); };
    const auto getOption = [&](int index) { return exists(index) ? question.options[index] : "-"; };
    // Writes through references into the fields of one option. With three options, `chosen` 1 and
    // `right` 2, B is selected, C is correct, and D gets "-" and is not visible.
    const auto fill = [&](int index, std::string& option, bool& isSelected, bool& isCorrect,
                          bool& isVisible) {
        option = getOption(index);
        isSelected = chosen == index;
        isCorrect = right == index;
        isVisible = exists(index);
    };
    fill(0, row.optionA, row.isSelectedOptionA, row.isCorrectOptionA, row.isVisibleOptionA);
    fill(1, row.optionB, row.isSelectedOptionB, row.isCorrectOptionB, row.isVisibleOptionB);
    fill(2, row.optionC, row.isSelectedOptionC, row.isCorrectOptionC, row.isVisibleOptionC);
    fill(3, row.optionD, row.isSelectedOptionD, row.isCorrectOptionD, row.isVisibleOptionD);

    row.bookId = std::to_string(question.bookId);
    row.bookIdInt = question.bookId;
    row.imageBookCoverDynamic = CompTests::GetCover(question.bookId);
    // An answer that points at no option reads "-", while `userAnswerIndex` keeps the raw number.
    row.userAnswer = getOption(chosen);
    row.userAnswerIndex = chosen;
    // Taken from the question itself, so the text is there even if no option matches it.
    row.correctAnswer = question.answer.value_or("");
    row.correctAnswerIndex = right;
    row.isCorrect = chosen == right;
}

}  // namespace

namespace Query {

std::shared_ptr<ScreenModel::AICompTestQuestion> AICompTest(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::AICompTestQuestion>();
    const auto test = CompTests::Find(params.GetText("testId"));
    if (!test) return model;

    model->testId = params.GetText("testId");
    model->title = CompTests::GetTitle(*test);
    const auto books = GetBooks(*test);
    for (const auto& book : books) {
        model->bookIds.push_back(book->GetId());
        model->coverImages.emplace_back(book->coverUrls);
    }
    model->booksInTest = MakeShelf(books);
    // Counted from the questions, not from `books`: a test on two books, of which the device knows
    // one, is still a multi-book test.
    model->isMultiBookTest = CompTests::GetBookIds(*test).size() > 1;
    // Needs at least one question, which holds because `CompTests::Find` leaves out tests without
    // any.
    model->coverImage = CompTests::GetCover(test->questions.front().bookId);
    return model;
}
REGISTER_QUERY(AICompTest);

std::shared_ptr<ScreenModel::Shelf> AICompTestBooksShelf(const QueryParams& params) {
    const auto test = CompTests::Find(params.GetText("testId"));
    // An unknown test gives an empty shelf.
    return MakeShelf(test ? GetBooks(*test) : Records<Model::Book>());
}
REGISTER_QUERY(AICompTestBooksShelf, ScreenModel::ShelfBook);

std::shared_ptr<ScreenModel::AICompTestReview> AICompTestReview(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::AICompTestReview>();
    const auto test = CompTests::Find(params.GetText("testId"));
    // Without results, or with a different number of them, answers could not be matched to
    // questions, so there are no rows and `hasAnswers` is not set.
    if (!test || !test->results || test->results->size() != test->questions.size()) return model;

    for (std::size_t i = 0; i < test->questions.size(); ++i) {
        const Model::CompQuestion& question = test->questions[i];
        const int chosen = (*test->results)[i].answer;
        auto& row = model->AddItem<ScreenModel::AICompTestReviewQAItem>();
        // Questions are numbered from 1 for the reader, so index 0 begins with "1. ".
        row.question = std::to_string(i + 1) + ". " + question.question.value_or("");
        FillReview(row, question, chosen);
        LogOddities(question, chosen);
    }
    model->hasAnswers = true;
    return model;
}
REGISTER_QUERY(AICompTestReview, ScreenModel::AICompTestReviewQAItem);

}  // namespace Query
