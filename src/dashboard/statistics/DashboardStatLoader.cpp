/*
 * Loads a child's figures from the server and brings the report up to date when they arrive or
 * fail. StartLoad notes the child and the reading time counted so far, and EndLoad stores the
 * answer in userStats. The statistics queries read it from there, so they must run after it is
 * stored; ShowBlocks then passes the figures to the charts and lets each block show or hide
 * itself. mChildId and statLoading together tell the awaited answer from a late one.
 */
#include "dashboard/statistics/DashboardStatLoader.h"

#include "api/endpoints/children/StatEndpoint.h"
#include "dashboard/calendar/ReadingHistoryController.h"
#include "dashboard/statistics/DashboardStatAnim.h"
#include "dashboard/statistics/DashboardStatHider.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterScreen.h"
#include "screens/framework/queries/PresenterSourceManager.h"
#include "session/DashboardChild.h"
#include "session/Users.h"

REGISTER_COMPONENT(DashboardStatLoader);

static float GetCountedTime(const Model::Child& child) {
    return child.statistics ? child.statistics->totalReadTime : 0;
}

void DashboardStatLoader::Describe(Fields& f) {
    Component::Describe(f);
    f("loading", loading)("error", error)("statContainer", statContainer);
    f("readingHistoryController", readingHistoryController)("statLoading", statLoading);
    f.Operation("Reload", &DashboardStatLoader::Reload);
    f.Operation("OnPresenterScreenLoaded", &DashboardStatLoader::OnPresenterScreenLoaded);
    f.Operation("OnPresenterScreenRenewed", &DashboardStatLoader::OnPresenterScreenRenewed);
}

void DashboardStatLoader::OnCreate() {
    LocalData::userProvider().RecordsArrived().Add(this, &DashboardStatLoader::LoadIfOutdated);
}

Record<Model::DashboardStat> DashboardStatLoader::FindUserStat(const std::string& userId) {
    const auto found = userStats.find(userId);
    return found == userStats.end() ? nullptr : found->second;
}

void DashboardStatLoader::AddUserStat(const std::string& userId, Record<Model::DashboardStat> stat) {
    // No figures means that the entry goes, so a failed load also drops the child's earlier
    // answer.
    if (!stat) return ClearUserStat(userId);
    userStats[userId] = std::move(stat);
}

// A reading may be counted only after the server was asked, as when both waited for a connection.
void DashboardStatLoader::LoadIfOutdated() {
    const auto child = Users::AsChild(DashboardChild::GetTarget());
    if (!child || child->GetId() != mChildId || GetCountedTime(*child) == mCountedTime) return;
    if (FindShownScreen()) StartLoad();
}

// Another child's load doesn't wait for the one under way, which may never end.
void DashboardStatLoader::StartLoad() {
    const auto child = Users::AsChild(DashboardChild::GetTarget());
    if (!child || (statLoading && child->GetId() == mChildId)) return;
    mChildId = child->GetId();
    // Noted before the request, so that a reading counted while it is under way makes a difference
    // that LoadIfOutdated finds at the end.
    mCountedTime = GetCountedTime(*child);
    statLoading = true;
    loading->SetActive(true);
    error->SetActive(false);

    // The id is kept with the callback because mChildId may name another child by the time the
    // answer comes.
    const auto end = [self = Ref(this), id = mChildId](Record<Model::DashboardStat> stat) {
        if (self) self->EndLoad(id, std::move(stat));
    };
    StatEndpoint::GetStat(child, end, [end](const std::string&, Model::ErrorCode) { end(nullptr); });
    readingHistoryController->StartLoadReadingHistories();
}

void DashboardStatLoader::EndLoad(const std::string& userId, Record<Model::DashboardStat> stat) {
    const bool isAwaited = statLoading && userId == mChildId;
    if (!isAwaited) {
        // A late answer for another child is kept for when that child is shown again, but a late
        // failure doesn't erase what is stored.
        if (stat) AddUserStat(userId, std::move(stat));
        return;
    }
    statLoading = false;
    loading->SetActive(false);
    error->SetActive(!stat);
    // Asked before the new answer is stored, which would hide the difference. Charts that were
    // already filled take the new values without growing from empty again.
    const bool hadCharts = FindUserStat(userId) != nullptr;
    AddUserStat(userId, std::move(stat));
    RunQueries();
    if (!hadCharts) statContainer->StartAnim();
    LoadIfOutdated();
}

void DashboardStatLoader::Reload() {
    if (!FindShownScreen() || OpenForNextChild()) return;
    // This does nothing while the same child's load is under way, but the queries still run and
    // show what the device knows.
    StartLoad();
    RunQueries();
}

PresenterScreen* DashboardStatLoader::FindShownScreen() const {
    return GetObject().IsActive() ? GetObject().GetAbove<PresenterScreen>() : nullptr;
}

void DashboardStatLoader::OnPresenterScreenLoaded() {
    if (!FindShownScreen()) return;
    ShowBlocks();
    statContainer->StartAnim();
}

void DashboardStatLoader::OnPresenterScreenRenewed() {
    if (OpenForNextChild()) return;
    // A visible error means that the last load failed, so coming back to the report tries again.
    if (IsRunning() && error->IsActive()) StartLoad();
    ShowBlocks();
}

// The first child may have come, or the one that was shown may have gone, while the report is open.
bool DashboardStatLoader::OpenForNextChild() {
    const auto child = Users::AsChild(DashboardChild::GetTarget());
    if (!IsRunning() || !child || child->GetId() == mChildId) return false;
    auto* screen = GetObject().GetAbove<PresenterScreen>();
    // The reopened tab replaces the callers' own refresh, and the result of true tells them to
    // stop.
    screen->OpenTab(screen->GetActiveTab());
    return true;
}

void DashboardStatLoader::RunQueries() {
    PresenterScreen* screen = FindShownScreen();
    if (!screen) return;
    for (const char* query : {"DashboardActiveUser", "DashboardActiveStatistics", "DashboardActiveBadges",
                              "DashboardStatSkillsets"})
        PresenterSourceManager::RunQuery(query);
    // The queries come first, since the refresh is to show their new results.
    screen->UIRefresh();
    ShowBlocks();
}

void DashboardStatLoader::ShowBlocks() {
    const auto child = Users::AsChild(DashboardChild::GetTarget());
    if (!child) return;
    const auto stat = FindUserStat(child->GetId());
    const auto levelProgress =
        PresenterSourceManager::GetSourceData<float>("DashboardActiveStatistics", {}, "levelProgress");
    // The level's ring grows with the other charts, or alone when it is clear that they won't come.
    statContainer->SetValues(stat.get(), stat || !statLoading ? levelProgress : 0);

    // Blocks that need the server's figures go only once the load has ended without any; while it
    // runs they stay.
    const bool hasFailed = !statLoading && !stat;
    const bool hasLevel = child->ability || child->level;
    for (DashboardStatHider* block : statContainer->GetObject().GetAllBelow<DashboardStatHider>())
        block->HideIfNeeded(hasFailed, hasLevel, Query::CanStartLexile(child));
}
