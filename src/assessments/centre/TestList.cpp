/*
 * Turns a child's comprehension tests into cards. Each test is first sorted by answer and deadline
 * into those to take and those that are over, and then gets either an urgency or a result. Whether
 * the viewer is the child in question decides if open tests and the placeholder appear. The order
 * in which cards are added is the order of the list.
 */
#include "assessments/centre/TestList.h"

#include "assessments/comprehension/CompTests.h"
#include "base/Clock.h"
#include "base/Words.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/framework/translation/Wording.h"
#include "session/DashboardChild.h"
#include "session/Users.h"

namespace {

using Model::CompTest;
using ScreenModel::Test;

std::string FormatDate(const std::optional<DateTime>& date) {
    return date ? Wording::Date("date_long", *date) : "";
}

// The day as it is written: no zone moves it to the one before or after.
std::optional<DateTime> GetDeadline(const CompTest& test) {
    // Cuts the time off at the first "T" or blank. Without either, the whole text is kept.
    const std::string text(TrimBlanks(test.exp.value_or("")));
    return DateTime::Parse(text.substr(0, text.find_first_of("T ")));
}

bool HasDeadline(const CompTest& test) { return test.exp && !TrimBlanks(*test.exp).empty(); }

// None without a deadline that can be read.
std::optional<int> GetDaysLeft(const CompTest& test) {
    constexpr std::int64_t ticksPerDay = DateTime::ticksPerSecond * 24 * 60 * 60;
    const auto deadline = GetDeadline(test);
    if (!deadline) return {};
    // Both sides are cut to the day first, so at 23:00 a deadline tomorrow is 1 day away, not 0.
    // Past deadlines give negative numbers.
    return static_cast<int>((deadline->GetDate().ticks - Clock::GetNow().GetDate().ticks) / ticksPerDay);
}

// The day of the deadline itself is too late, as it gives 0. The 1 keeps a test without a readable
// deadline open.
bool IsToTake(const CompTest& test) { return !test.IsAnswered() && GetDaysLeft(test).value_or(1) > 0; }

bool HasTitle(const CompTest& test) { return test.title && !TrimBlanks(*test.title).empty(); }

Test& AddCard(ScreenModel::Tests& tests, const CompTest& test) {
    Test& card = tests.AddItem<Test>();
    card.id = std::to_string(test.testId);
    card.title = CompTests::GetTitle(test);
    card.type = "comp";
    card.exp = HasDeadline(test) ? FormatDate(GetDeadline(test))
                                 : TranslationManager::GetTranslation("no_deadline_set");
    return card;
}

// Green from 5 days or without a deadline, yellow from 4 down to 1, red below that.
void SetUrgency(Test& card, const CompTest& test) {
    const auto days = GetDaysLeft(test);
    card.isDueDateGreen = !days || *days > 4;
    card.isDueDateRed = days && *days < 1;
    card.isDueDateYellow = !card.isDueDateGreen && !card.isDueDateRed;
}

// Takes answered tests and missed ones. A missed one scores 0, so it shows "0%" in red. Otherwise
// 50 is still red, 51 to 99 yellow and 100 perfect.
void SetResult(Test& card, const CompTest& test) {
    const int score = CompTests::GetScore(test);
    card.isTestReady = true;
    card.resultPercentage = std::to_string(score) + "%";
    card.resultPercentageFill = static_cast<float>(score) / 100;
    card.isResultPerfect = score == 100;
    card.isResultRed = score <= 50;
    card.isResultYellow = !card.isResultPerfect && !card.isResultRed;
    // A missed test has no time of completion, so both texts say that the deadline has passed, and
    // the review is not opened.
    if (!test.IsAnswered()) {
        card.exp = card.timeOfCompletion = TranslationManager::GetTranslation("test_deadline_passed");
        return;
    }
    if (const auto time = DateTime::Parse(test.timeOfCompletion.value_or("")))
        card.timeOfCompletion = FormatDate(time->ToLocal());
    // The right answers stay secret while classmates can still take the test.
    card.isTestAllowedToReview = !HasDeadline(test) || GetDaysLeft(test).value_or(0) < 0;
}

}  // namespace

std::shared_ptr<ScreenModel::Tests> Query::TestsChild() { return GetTests(DashboardChild::GetTarget()); }
REGISTER_QUERY(TestsChild, ScreenModel::Test);

std::shared_ptr<ScreenModel::Tests> Query::GetTests(const Record<Model::User>& user) {
    auto model = std::make_shared<ScreenModel::Tests>();
    const auto active = Users::GetActive();
    if (!user || !active || user->GetId().empty() || active->GetId().empty()) return model;

    const bool isOwn = Users::IsSame(user, active);
    Records<CompTest> toTake, finished;
    for (const auto& test : CompTests::GetAll(user->GetId()))
        (IsToTake(*test) ? toTake : finished).push_back(test);
    // Counted before untitled tests are dropped, unlike `hasFinishedTests` below.
    model->hasTests = !toTake.empty() || !finished.empty();
    model->hasTestsToTake = isOwn && !toTake.empty();
    model->childAndHasTestsOrLexile =
        Users::AsChild(active) && (CanStartAssessment(user) || CanStartLexile(user) || model->hasTests);

    for (const auto& test : toTake) {
        if (isOwn && HasTitle(*test)) SetUrgency(AddCard(*model, *test), *test);
    }
    std::erase_if(finished, [](const auto& test) { return !HasTitle(*test); });
    model->hasFinishedTests = !finished.empty();
    // Has to stay between the two loops, since it separates the open cards from the finished ones.
    if (isOwn && model->hasFinishedTests) model->AddItem<Test>().isPlaceholder = true;
    for (const auto& test : finished) SetResult(AddCard(*model, *test), *test);
    return model;
}
