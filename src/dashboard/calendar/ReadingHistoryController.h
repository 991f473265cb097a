#pragma once

#include "dashboard/calendar/ReadingHistoryDay.h"
#include "data_model/Record.h"
#include "data_model/children/ReadingHistory.h"

// A month of a child's reading, as the server has it, on six weeks of cells that begin with Monday.
class ReadingHistoryController : public Component {
public:
    using History = Records<Model::ReadingHistory>;

    void Describe(Fields& f) override;

    void StartLoadReadingHistories();
    void ChangeMonth(bool increment);
    void SetupMonth(const History& history);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    struct Page {
        std::string childId;
        DateTime month;

        bool operator==(const Page&) const = default;
    };

    void EndLoad(const Page& page, const std::optional<History>& history);

    Ref<Text> monthTitle;
    Ref<SceneObject> loaderGO, errorGO;
    Ref<SceneObject> grid;  // holds the cells, and shrinks for a sixth week
    std::vector<Ref<ReadingHistoryDay>> dayItems;
    std::vector<Ref<ReadingHistorySide>> sideItems;  // two for each week

    DateTime targetMonth;  // its first day
    Page mShown;
    bool mIsLoading = false;
};
