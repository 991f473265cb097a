/*
 * Keeps one page at a time, a child and a month, and draws it on a grid of day cells. Every change
 * of page or date ends in StartLoadReadingHistories, which notes the device's own reading times,
 * asks the server and passes the answer to EndLoad. ShowMonth then merges both sources by day and
 * fills the cells first and the side pieces after them, since the sides read what the cells were
 * given. The page in mShown ties it together: answers for another page are dropped, and the
 * figures are cleared when it changes.
 */
#include "dashboard/calendar/ReadingHistoryController.h"

#include "api/endpoints/children/ReadingHistoryEndpoint.h"
#include "base/Clock.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/Wording.h"
#include "session/DashboardChild.h"
#include "text/Text.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(ReadingHistoryController);

namespace {

using History = ReadingHistoryController::History;
using ReadTimes = ReadingHistoryController::ReadTimes;

constexpr std::size_t daysOfWeek = 7;
constexpr int cellsOfFiveWeeks = 35;
constexpr float sixWeekScale = 0.92f;

// The 17th goes back 16 days, to the 1st.
DateTime StartOfMonth(const DateTime& date) { return date.GetDate().AddDays(1 - date.GetParts().day); }
// Expects the first of a month: 1 February plus 31 days lands in early March and is cut back to
// the 1st. From 31 January the same step would skip February.
DateTime NextMonth(const DateTime& month) { return StartOfMonth(month.AddDays(31)); }

struct ReadDay {
    int streak = 0;  // as the server counts it
    float time = 0;  // seconds
    float goal = 0;
    bool isAhead = false;  // the device knows of more than the server

    // A goal of zero makes the division infinite or NaN, which counts as an empty day. 600 of 900
    // seconds gives about 0.67, and reading beyond the goal stays at 1.
    float GetFill() const { return std::clamp(Numbers::FiniteOrZero(time / goal), 0.0f, 1.0f); }
};
using ReadDays = std::map<DateTime, ReadDay>;

ReadDays AddUp(const History& history, const ReadTimes& readTimes, const std::string& childId) {
    ReadDays days;
    for (const auto& day : history) {
        days.try_emplace(day->GetDay(), ReadDay{.streak = day->streak,
                                                .time = day->readTime,
                                                .goal = static_cast<float>(day->readTimeGoal)});
    }
    // A day the server sent keeps its own goal and streak, because try_emplace leaves an existing
    // entry alone. The goal looked up here serves days that only the device knows.
    for (const auto& [date, time] : readTimes) {
        const auto goal = static_cast<float>(LocalData::userProvider().GetGoalOn(date, childId));
        ReadDay& day = days.try_emplace(date, ReadDay{.goal = goal}).first->second;
        // Compare before the time is raised, or the day could never be ahead. With 300 seconds
        // from the server and 420 here, the day is ahead and shows 420.
        day.isAhead = time > day.time;
        day.time = std::max(day.time, time);
    }
    return days;
}

bool AreLinked(const ReadDay& day, const ReadDay& next) {
    // The server's streaks don't count the extra reading yet, so two days with a reached goal are
    // linked instead.
    if (day.isAhead || next.isAhead) return day.GetFill() >= 1 && next.GetFill() >= 1;
    // Streaks of 3 and then 4 are linked. 4 and then 1 are not, as a new streak began, and a day
    // with streak 0 links to nothing.
    return day.streak != 0 && day.streak < next.streak;
}

ReadingHistoryDay::Day MakeDay(const ReadDays& days, const DateTime& date) {
    const auto find = [&](const DateTime& wanted) {
        // A day without figures becomes an empty ReadDay, whose zero streak and fill link it to
        // neither neighbour.
        const auto found = days.find(wanted);
        return found == days.end() ? ReadDay() : found->second;
    };
    const ReadDay day = find(date);
    return {.dayOfMonth = date.GetParts().day,
            .fill = day.GetFill(),
            .isFuture = date > Clock::GetNow().GetDate(),
            .leftBind = AreLinked(find(date.AddDays(-1)), day),
            .rightBind = AreLinked(day, find(date.AddDays(1)))};
}

}  // namespace

void ReadingHistoryController::Describe(Fields& f) {
    Component::Describe(f);
    f("monthTitle", monthTitle)("loaderGO", loaderGO)("errorGO", errorGO)("grid", grid);
    f.Operation("ChangeMonth", &ReadingHistoryController::ChangeMonth);
    f.Operation("OnPresenterScreenRenewed", &ReadingHistoryController::FollowDate);
}

// ShowMonth takes an item's index for its place, so the cells must be found week by week from
// Monday, and the sides as left and right of each week.
void ReadingHistoryController::OnCreate() {
    for (auto* day : GetObject().GetAllBelow<ReadingHistoryDay>()) dayItems.emplace_back(day);
    for (auto* side : GetObject().GetAllBelow<ReadingHistorySide>()) sideItems.emplace_back(side);
}

void ReadingHistoryController::OnEnable() {
    targetMonth = mThisMonth = StartOfMonth(Clock::GetNow());
    StartLoadReadingHistories();
}

void ReadingHistoryController::FollowDate() {
    const DateTime thisMonth = StartOfMonth(Clock::GetNow());
    // The view moves on only if it stood on the month that was current until now. On 1 June a view
    // of May goes to June, while one of March stays.
    if (std::exchange(mThisMonth, thisMonth) == targetMonth) targetMonth = thisMonth;
    StartLoadReadingHistories();
}

void ReadingHistoryController::ChangeMonth(bool increment) {
    Pointer::AllowDoubleTap();  // who looks for last summer counts months
    targetMonth = increment ? NextMonth(targetMonth) : StartOfMonth(targetMonth.AddDays(-1));
    StartLoadReadingHistories();
}

void ReadingHistoryController::StartLoadReadingHistories() {
    if (!IsRunning()) return;  // it loads when it is shown
    const auto child = DashboardChild::GetTarget();
    const Page page{child ? child->GetId() : "", targetMonth};
    // The same page is already on its way, so no second request is sent.
    if (page == mShown && mIsLoading) return;
    // The days of another month or child don't stay until the answer comes, or in its place.
    if (std::exchange(mShown, page) != page) {
        mHistory.reset();
        mReadTimes.clear();
        ShowMonth();
    }
    NoteReadTimes();
    // Set before the request, so that an answer given during the call still clears it.
    mIsLoading = true;
    // A reload of a page that has figures leaves them in view without the loader.
    loaderGO->SetActive(!mHistory);
    errorGO->SetActive(false);

    // Success and failure share this callback, a failure being an empty optional. It carries its
    // page by value, and the Ref tells whether the component still exists.
    const auto end = [self = Ref(this), page](std::optional<History> history) {
        if (self) self->EndLoad(page, std::move(history));
    };
    const DateTime::Parts date = targetMonth.GetParts();
    ReadingHistoryEndpoint::GetReadingHistory(child, date.year, date.month, end,
                                              [end](const std::string&, Model::ErrorCode) { end({}); });
}

void ReadingHistoryController::EndLoad(const Page& page, std::optional<History> history) {
    // The user has moved on. mIsLoading stays as it is, since it belongs to the newer request.
    if (page != mShown) return;
    mIsLoading = false;
    loaderGO->SetActive(false);
    // A failed reload keeps the earlier history, so the error appears only when the page has none.
    // An empty history is still an answer.
    if (history) mHistory = std::move(history);
    errorGO->SetActive(!mHistory);
    ShowMonth();
}

// The server's answer may lack a reading that it took after it was asked, and that is not counted here any
// more.
void ReadingHistoryController::NoteReadTimes() {
    for (const auto& [date, time] : LocalData::statisticsProvider().GetReadTimes(mShown.childId)) {
        float& known = mReadTimes[date];
        // A new entry starts at 0, and a time can only grow until the page changes.
        known = std::max(known, time);
    }
}

void ReadingHistoryController::ShowMonth() {
    NoteReadTimes();
    const ReadDays days = AddUp(mHistory.value_or(History()), mReadTimes, mShown.childId);
    // Counts weekdays from Monday: its 1 becomes 0, Saturday's 6 becomes 5, and Sunday ends up as
    // 6.
    const int firstDayIndex = (targetMonth.GetParts().weekday + 6) % 7;
    const int numberOfDays = NextMonth(targetMonth).AddDays(-1).GetParts().day;
    // 31 days from a Friday need 4 + 31 = 35 cells and fit. From a Saturday they need 36, and so a
    // sixth week.
    const bool hasSixWeeks = firstDayIndex + numberOfDays > cellsOfFiveWeeks;
    monthTitle->SetText(Wording::Date("date_month", targetMonth));

    for (std::size_t cell = 0; cell < dayItems.size(); ++cell) {
        // Cast before subtracting: the cells before the 1st need a negative offset, which an
        // unsigned index can't give.
        const int offset = static_cast<int>(cell) - firstDayIndex;
        const bool isInMonth = offset >= 0 && offset < numberOfDays;
        dayItems[cell]->ApplyDay(isInMonth ? MakeDay(days, targetMonth.AddDays(offset))
                                           : ReadingHistoryDay::Day());
        dayItems[cell]->GetObject().SetActive(cell < cellsOfFiveWeeks || hasSixWeeks);
    }
    for (std::size_t week = 0; week < sideItems.size() / 2; ++week) {
        // Cells outside the month hold a default Day without binds, so their sides go dark too.
        // Each pair of sides needs seven cells, or at() throws.
        const auto& monday = dayItems.at(week * daysOfWeek)->GetDay();
        const auto& sunday = dayItems.at((week + 1) * daysOfWeek - 1)->GetDay();
        sideItems[2 * week]->bindContainer->SetActive(monday.leftBind);
        sideItems[2 * week + 1]->bindContainer->SetActive(sunday.rightBind);
    }
    const float scale = hasSixWeeks ? sixWeekScale : 1;
    grid->GetRect().SetScale({scale, scale});
    LogInfo("ReadingHistory: " + std::to_string(firstDayIndex) + " " + std::to_string(numberOfDays));
}
