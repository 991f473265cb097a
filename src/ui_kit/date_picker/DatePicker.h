#pragma once

#include "base/DateTime.h"
#include "scene/Component.h"
#include "scene/Template.h"

class Button;
class Text;
class ToggleGroup;

// A month as a calendar, in which one day is chosen.
class DatePicker : public Component {
public:
    void Describe(Fields& fields) override;

    DateTime GetSelectedDate() const;  // in a month that is too short for the chosen day, its last
    void SetDate(int aYear, int aMonth, int aDay);
    void SetDateUI();
    void UpdateResult();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void CreateHeader();
    void AddDay(SceneObject& aWeek, int aDay, bool aIsSelected);
    void AddFiller(SceneObject& aWeek);
    void ShowNextMonth();
    void ShowPreviousMonth();

    Ref<SceneObject> mWeekDaysPanel;
    Ref<ToggleGroup> mDaysPanel;  // holds the weeks
    Template mWeekDayItemTemplate;
    Template mWeekPanelTemplate;
    Template mDayItemTemplate;
    Template mFaultDayItemTemplate;  // a place that belongs to no day of the month
    Ref<Button> mNextButton;
    Ref<Button> mPrevButton;
    Ref<Text> mResult;

    int selectedYear = 1;
    int selectedMonth = 1;
    int selectedDay = 1;
};
