/*
 * Opens the date picker from its template, drives it by taps and reads back the weeks, the day
 * names and the date. The culture decides the first day of the week and is set before the picker
 * is loaded.
 */
#include "ui_kit/date_picker/DatePicker.h"

#include "WidgetTest.h"
#include "base/Culture.h"
#include "text/Text.h"
#include "ui/Toggle.h"

namespace {

class DatePickerTest : public WidgetTest {
protected:
    // The culture outlives the test, so it is put back for those that follow.
    ~DatePickerTest() override { Culture::Set("en-GB"); }

    void Open(int year, int month, int day) {
        Load("<use template='DatePicker'/>");
        Get<DatePicker>("DatePicker").SetDate(year, month, day);
    }
    // '.' for a filler, 'o' for a day, 'X' for the chosen one.
    std::string GetWeeks() const {
        // A cell without a Toggle is a filler. A blank closes each week, the last one too, hence
        // the trailing blank in the expected texts.
        std::string weeks;
        for (const SceneObject* week : Find("Weeks").GetChildren()) {
            for (const SceneObject* cell : week->GetChildren()) {
                const Toggle* day = cell->Get<Toggle>();
                weeks += !day ? '.' : day->IsOn() ? 'X' : 'o';
            }
            weeks += ' ';
        }
        return weeks;
    }
    std::string GetResult() const { return Get<Text>("Date").GetText(); }
};

}  // namespace

TEST_F(DatePickerTest, LaysAMonthOutInTheWeeksOfTheCulture) {
    const struct {
        const char* culture;
        int year, month;
        const char* firstDay;
        // September 2021 starts on a Wednesday, so two fillers stand before it in a week from
        // Monday. February 2021 fills exactly four weeks, and May 2021, counted from Sunday, needs
        // six.
        const char* weeks;
    } cases[] = {{"en-GB", 2021, 9, "Monday", "..oXooo ooooooo ooooooo ooooooo oooo... "},
                 {"en-GB", 2021, 2, "Monday", "oXooooo ooooooo ooooooo ooooooo "},
                 {"en-GB", 2024, 2, "Monday", "...oXoo ooooooo ooooooo ooooooo oooo... "},
                 {"en-US", 2021, 5, "Sunday", "......o Xoooooo ooooooo ooooooo ooooooo oo..... "}};
    for (const auto& [culture, year, month, firstDay, weeks] : cases) {
        Culture::Set(culture);
        Open(year, month, 2);
        EXPECT_EQ(Get<Text>("DayNames").GetText(), firstDay);
        EXPECT_EQ(GetWeeks(), weeks);
    }
}

TEST_F(DatePickerTest, KeepsTheDayFromMonthToMonthAsFarAsThereIsOne) {
    Open(2021, 12, 31);
    // The day first chosen is remembered, not the one shown: after 28 February the 31st returns in
    // March.
    for (const char* date : {"31/01/2022", "28/02/2022", "31/03/2022"}) {
        Tap("NextMonth");
        EXPECT_EQ(GetResult(), date);
    }
    // A tap chooses anew, so from here on the 1st is the day that is kept.
    Tap("Day");
    EXPECT_EQ(GetResult(), "01/03/2022");
    for (int i = 0; i < 3; ++i) Tap("PreviousMonth");
    EXPECT_EQ(Get<DatePicker>("DatePicker").GetSelectedDate(), DateTime::FromDate(2021, 12, 1));
}
