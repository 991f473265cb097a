#include "dashboard/calendar/ReadingHistoryController.h"

#include "api/endpoints/children/ReadingHistoryEndpoint.h"
#include "base/Clock.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/Wording.h"
#include "session/DashboardChild.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(ReadingHistoryController);

namespace {

using History = ReadingHistoryController::History;

constexpr std::size_t daysOfWeek = 7;
constexpr int cellsOfFiveWeeks = 35;
constexpr float sixWeekScale = 0.92f;

DateTime StartOfMonth(const DateTime& date) { return date.GetDate().AddDays(1 - date.GetParts().day); }
DateTime NextMonth(const DateTime& month) { return StartOfMonth(month.AddDays(31)); }

const Model::ReadingHistory* FindDay(const History& history, const DateTime& date) {
    const auto found = std::ranges::find(history, date, [](const auto& each) { return each->day.GetDate(); });
    return found == history.end() ? nullptr : found->get();
}

bool AreLinked(const Model::ReadingHistory* day, const Model::ReadingHistory* next) {
    return day && next && day->streak != 0 && day->streak < next->streak;
}

float GetFill(const Model::ReadingHistory* day) {
    if (!day) return 0;
    return std::clamp(Numbers::FiniteOrZero(day->readTime / static_cast<float>(day->readTimeGoal)), 0.0f,
                      1.0f);
}

ReadingHistoryDay::Day MakeDay(const History& history, const DateTime& date, const std::string& childId) {
    const DateTime today = Clock::GetNow().GetDate();
    const auto* record = FindDay(history, date);
    // The book that was closed a moment ago may still be on its way to the server.
    const bool addsUnsent = date == today && !childId.empty();
    const float localFill = addsUnsent ? LocalData::statisticsProvider().TodayGoalProgress(childId) : 0;
    return {.dayOfMonth = date.GetParts().day,
            .fill = std::max(GetFill(record), localFill),
            .isFuture = date > today,
            .leftBind = AreLinked(FindDay(history, date.AddDays(-1)), record),
            .rightBind = AreLinked(record, FindDay(history, date.AddDays(1)))};
}

}  // namespace

void ReadingHistoryController::Describe(Fields& f) {
    Component::Describe(f);
    f("monthTitle", monthTitle)("loaderGO", loaderGO)("errorGO", errorGO)("grid", grid);
    f.Operation("ChangeMonth", &ReadingHistoryController::ChangeMonth);
}

void ReadingHistoryController::OnCreate() {
    for (auto* day : GetObject().GetAllBelow<ReadingHistoryDay>()) dayItems.emplace_back(day);
    for (auto* side : GetObject().GetAllBelow<ReadingHistorySide>()) sideItems.emplace_back(side);
    targetMonth = StartOfMonth(Clock::GetNow());
}

void ReadingHistoryController::OnEnable() {
    targetMonth = StartOfMonth(Clock::GetNow());
    StartLoadReadingHistories();
}

void ReadingHistoryController::ChangeMonth(bool increment) {
    targetMonth = increment ? NextMonth(targetMonth) : StartOfMonth(targetMonth.AddDays(-1));
    StartLoadReadingHistories();
}

void ReadingHistoryController::StartLoadReadingHistories() {
    if (!IsRunning()) return;  // it loads when it is shown
    const auto child = DashboardChild::GetTarget();
    const Page page{child ? child->GetId() : "", targetMonth};
    if (page == mShown && mIsLoading) return;
    // The days of another month or child don't stay until the answer comes, or in its place.
    if (std::exchange(mShown, page) != page) SetupMonth({});
    mIsLoading = true;
    loaderGO->SetActive(true);
    errorGO->SetActive(false);

    const auto end = [self = Ref(this), page](const std::optional<History>& history) {
        if (self) self->EndLoad(page, history);
    };
    const DateTime::Parts date = targetMonth.GetParts();
    ReadingHistoryEndpoint::GetReadingHistory(child, date.year, date.month, end,
                                              [end](const std::string&, Model::ErrorCode) { end({}); });
}

void ReadingHistoryController::EndLoad(const Page& page, const std::optional<History>& history) {
    if (page != mShown) return;
    mIsLoading = false;
    if (history) SetupMonth(*history);
    loaderGO->SetActive(false);
    errorGO->SetActive(!history);
}

void ReadingHistoryController::SetupMonth(const History& history) {
    const int firstDayIndex = (targetMonth.GetParts().weekday + 6) % 7;
    const int numberOfDays = NextMonth(targetMonth).AddDays(-1).GetParts().day;
    const bool hasSixWeeks = firstDayIndex + numberOfDays > cellsOfFiveWeeks;
    monthTitle->SetText(Wording::Date("date_month", targetMonth));

    for (std::size_t cell = 0; cell < dayItems.size(); ++cell) {
        const int offset = static_cast<int>(cell) - firstDayIndex;
        const bool isInMonth = offset >= 0 && offset < numberOfDays;
        dayItems[cell]->ApplyDay(isInMonth ? MakeDay(history, targetMonth.AddDays(offset), mShown.childId)
                                           : ReadingHistoryDay::Day());
        dayItems[cell]->GetObject().SetActive(cell < cellsOfFiveWeeks || hasSixWeeks);
    }
    for (std::size_t week = 0; week < sideItems.size() / 2; ++week) {
        const auto& monday = dayItems.at(week * daysOfWeek)->GetDay();
        const auto& sunday = dayItems.at((week + 1) * daysOfWeek - 1)->GetDay();
        sideItems[2 * week]->bindContainer->SetActive(monday.leftBind);
        sideItems[2 * week + 1]->bindContainer->SetActive(sunday.rightBind);
    }
    const float scale = hasSixWeeks ? sixWeekScale : 1;
    grid->GetRect().SetScale({scale, scale});
    LogInfo("ReadingHistory: " + std::to_string(firstDayIndex) + " " + std::to_string(numberOfDays));
}
