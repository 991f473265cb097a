#pragma once

#include <map>

#include "dashboard/calendar/ReadingHistoryDay.h"
#include "data_model/Record.h"
#include "data_model/children/ReadingHistory.h"

// A month of a child's reading, with what the server hasn't taken yet, on six weeks of cells that begin with
// Monday.
class ReadingHistoryController : public Component {
public:
    using History = Records<Model::ReadingHistory>;
    using ReadTimes = std::map<DateTime, float>;  // seconds by day

    void Describe(Fields& f) override;

    void StartLoadReadingHistories();
    void ChangeMonth(bool increment);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    struct Page {
        std::string childId;
        DateTime month;

        bool operator==(const Page&) const = default;
    };

    void FollowDate();  // and newer figures
    void EndLoad(const Page& page, std::optional<History> history);
    void NoteReadTimes();
    void ShowMonth();

    Ref<Text> monthTitle;
    Ref<SceneObject> loaderGO, errorGO;
    Ref<SceneObject> grid;  // holds the cells, and shrinks for a sixth week
    std::vector<Ref<ReadingHistoryDay>> dayItems;
    std::vector<Ref<ReadingHistorySide>> sideItems;  // two for each week

    DateTime targetMonth;  // its first day
    DateTime mThisMonth;
    Page mShown;
    std::optional<History> mHistory;  // of that page, once the server has answered
    ReadTimes mReadTimes;             // that the device has known of since
    bool mIsLoading = false;
};
