#pragma once

#include <map>

#include "data_model/Record.h"
#include "data_model/children/DashboardStat.h"
#include "scene/Component.h"

class DashboardStatAnim;
class PresenterScreen;
class ReadingHistoryController;

// Fetches the server's figures for the report on its object. What the device knows is shown meanwhile,
// and so is the last answer for that child: the page keeps its length, and its place, when it is reopened.
class DashboardStatLoader : public Component {
public:
    static inline std::map<std::string, Record<Model::DashboardStat>> userStats;  // by the child's id

    Ref<SceneObject> loading;
    Ref<SceneObject> error;
    Ref<DashboardStatAnim> statContainer;
    Ref<ReadingHistoryController> readingHistoryController;

    void Describe(Fields& f) override;

    static Record<Model::DashboardStat> FindUserStat(const std::string& userId);
    static void AddUserStat(const std::string& userId, Record<Model::DashboardStat> stat);
    static void ClearUserStat(const std::string& userId) { userStats.erase(userId); }

    void StartLoad();
    void EndLoad(const std::string& userId, Record<Model::DashboardStat> stat);  // without one, it has failed
    void Reload();                                                               // while the report is shown

protected:
    void OnCreate() override;

private:
    PresenterScreen* FindShownScreen() const;  // none while another screen or tab is shown
    void OnPresenterScreenLoaded();
    void OnPresenterScreenRenewed();
    bool OpenForNextChild();
    void RunQueries();
    void ShowBlocks();
    void LoadIfOutdated();

    std::string mChildId;    // of the latest load
    float mCountedTime = 0;  // the child's, as it began
    bool statLoading = false;
};
