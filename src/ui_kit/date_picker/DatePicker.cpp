/*
 * Shows a month as rows of copied cells and keeps the chosen date as three numbers. The month
 * buttons go through SetDate, which clamps the numbers and has SetDateUI throw away the week rows,
 * build new ones and write the result text. A click on a day takes a shorter way: it stores the
 * day and rewrites only the text. The stored day may lie past the end of the shown month, so
 * whoever reads it caps it with CountDays.
 */
#include "ui_kit/date_picker/DatePicker.h"

#include "base/Clock.h"
#include "base/Culture.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/Toggle.h"
#include "ui/ToggleGroup.h"

REGISTER_COMPONENT(DatePicker);

namespace {

constexpr int daysInWeek = 7;

// Leap years are taken into account: February has 29 days in 2024 and 28 in 2023.
int CountDays(int year, int month) {
    const auto last = std::chrono::year(year) / month / std::chrono::last;
    return static_cast<int>(static_cast<unsigned>(last.day()));
}

void SetLabel(const SceneObject& cell, const std::string& label) {
    for (Text* text : cell.GetAllBelow<Text>()) text->SetText(label);
}

}  // namespace

void DatePicker::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("weekDaysPanel", mWeekDaysPanel)("daysPanel", mDaysPanel);
    fields("weekDayTemplate", mWeekDayItemTemplate)("weekTemplate", mWeekPanelTemplate);
    fields("dayTemplate", mDayItemTemplate)("fillerTemplate", mFaultDayItemTemplate);
    fields("nextButton", mNextButton)("prevButton", mPrevButton)("result", mResult);
    fields.Value("selectedDate", &DatePicker::GetSelectedDate);
}

void DatePicker::OnCreate() {
    const auto today = Clock::GetNow().GetParts();
    selectedYear = today.year;
    selectedMonth = today.month;
    selectedDay = today.day;
}

void DatePicker::OnStart() {
    // Made once, since the names of the weekdays are the same for every month; SetDateUI clears
    // only the days panel.
    CreateHeader();
    SetDateUI();
    mNextButton->onClick.Add(this, &DatePicker::ShowNextMonth);
    mPrevButton->onClick.Add(this, &DatePicker::ShowPreviousMonth);
}

// The date

DateTime DatePicker::GetSelectedDate() const {
    return DateTime::FromDate(selectedYear, selectedMonth,
                              std::min(selectedDay, CountDays(selectedYear, selectedMonth)));
}

void DatePicker::SetDate(int aYear, int aMonth, int aDay) {
    selectedYear = std::clamp(aYear, 1, 9999);
    selectedMonth = std::clamp(aMonth, 1, 12);
    // Only the lower bound is kept here. The day 31 thus survives a walk through a shorter month:
    // January 31 shows as February 28 and then as March 31 again.
    selectedDay = std::max(aDay, 1);
    SetDateUI();
}

void DatePicker::ShowNextMonth() {
    // December gives 12 % 12 + 1 = 1 and adds a year; May gives 5 % 12 + 1 = 6.
    SetDate(selectedYear + (selectedMonth == 12), selectedMonth % 12 + 1, selectedDay);
}

void DatePicker::ShowPreviousMonth() {
    // January gives 11 % 12 + 1 = 12 and takes a year off; May gives 15 % 12 + 1 = 4.
    SetDate(selectedYear - (selectedMonth == 1), (selectedMonth + 10) % 12 + 1, selectedDay);
}

void DatePicker::UpdateResult() {
    if (mResult) mResult->SetText(Culture::FormatShortDate(GetSelectedDate()));
}

// The cells

void DatePicker::CreateHeader() {
    const int first = Culture::GetFirstWeekday();
    for (int column = 0; column < daysInWeek; ++column) {
        SetLabel(SceneObject::Copy(mWeekDayItemTemplate, mWeekDaysPanel.Get()),
                 Culture::GetDayName((first + column) % daysInWeek));
    }
}

void DatePicker::SetDateUI() {
    SceneObject& weeks = mDaysPanel->GetObject();
    for (SceneObject* week : weeks.GetChildren()) week->Destroy();

    const int count = CountDays(selectedYear, selectedMonth);
    const int weekday = DateTime::FromDate(selectedYear, selectedMonth, 1).GetParts().weekday;
    // The day in the first cell, which is 1 or less; cells below 1 become fillers. With weeks from
    // weekday 1 and a month that starts on weekday 3, it is 1 - 9 % 7 = -1, so two fillers come
    // first. Adding 7 keeps the remainder from going negative when the month starts on weekday 0.
    int day = 1 - (weekday - Culture::GetFirstWeekday() + daysInWeek) % daysInWeek;
    while (day <= count) {
        SceneObject& week = SceneObject::Copy(mWeekPanelTemplate, &weeks);
        for (int column = 0; column < daysInWeek; ++column, ++day) {
            day >= 1 && day <= count ? AddDay(week, day, day == std::min(selectedDay, count))
                                     : AddFiller(week);
        }
    }
    UpdateResult();
}

void DatePicker::AddDay(SceneObject& aWeek, int aDay, bool aIsSelected) {
    SceneObject& cell = SceneObject::Copy(mDayItemTemplate, &aWeek);
    SetLabel(cell, std::to_string(aDay));
    Toggle& toggle = *cell.Get<Toggle>();
    toggle.SetInteractable(true);
    toggle.SetGroup(mDaysPanel.Get());
    toggle.SetOnSilently(aIsSelected);
    // Added after the state is set, so that building the month can't store the capped day: a
    // chosen 31 would otherwise become 28 in February.
    toggle.onValueChanged.Add(*this, [this, aDay](bool isOn) {
        // The toggle that goes off reports too, but only the one that goes on names the new day.
        if (!isOn) return;
        selectedDay = aDay;
        UpdateResult();
    });
}

void DatePicker::AddFiller(SceneObject& aWeek) {
    if (auto* toggle = SceneObject::Copy(mFaultDayItemTemplate, &aWeek).Get<Toggle>())
        toggle->SetInteractable(false);
}
