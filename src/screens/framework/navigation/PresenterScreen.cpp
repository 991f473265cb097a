/*
 * Takes a screen from its parameters to its display. Load adopts the presenters below the screen,
 * collects the queries that those of the current tab name, runs them one by one, and then fires
 * EventLoaded, through which Display refreshes the presenters and sends the message. Renew takes a
 * shorter way with the stored parameters: it reruns the queries and refreshes in place only what
 * is due. Queries, presenters and listeners can start another load in the middle of all this, so
 * the steps compare mLoadNumber with the number they began with and stop when it has moved on.
 */
#include "screens/framework/navigation/PresenterScreen.h"

#include "base/Clock.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "scene/CallGuarded.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/QueryParamList.h"
#include "screens/framework/binding/ListPresenter.h"
#include "screens/framework/forms/ParamSource.h"
#include "screens/framework/navigation/FilledInputs.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/pictures/LazyLoader.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/layout/AnimatedScreen.h"
#include "screens/layout/TabHandler.h"

REGISTER_COMPONENT(PresenterTab);
REGISTER_COMPONENT(PresenterScreen);

namespace {

// Under "stateCallbacks" a query finds an `Event<>` by which it can have its presenters react.
void AddStateCallback(QueryParamList& params, Presenter& presenter) {
    const std::string& query = presenter.GetSourceProperty().queryMethodName;
    auto callbacks = params.GetParam(query, "stateCallbacks").ToShared<Event<>>();
    // Presenters with the same source query share one event: the first one creates it, the later
    // ones find it in the parameters.
    if (!callbacks) params.AddParam(query, "stateCallbacks", callbacks = std::make_shared<Event<>>());
    callbacks->Add(presenter, presenter.StateChangeCallback);
}

bool DependsOn(Presenter& presenter, const std::vector<std::string>& queries) {
    const auto isOne = [&](const PresenterPropertyProperty* binding) {
        return std::ranges::count(queries, binding->queryMethodName) > 0;
    };
    // Sources and bindings both count, so a presenter is due even when only a secondary binding
    // reads a changed query.
    if (std::ranges::any_of(presenter.GetSources(), isOne) ||
        std::ranges::any_of(presenter.GetBindings(), isOne))
        return true;
    // What a list has made anew shows nothing yet.
    const SceneObject* parent = presenter.GetObject().GetParent();
    // The search starts at the parent, so a list can't find itself and recurse without end.
    // Through nested lists it climbs outwards: a label in an inner row is due when the outer
    // list's query has changed.
    ListPresenter* list = parent ? parent->GetAbove<ListPresenter>() : nullptr;
    return list && DependsOn(*list, queries);
}

// A query that fails has no model, and the screen opens without it.
void RunGuardedQuery(const std::string& query, const QueryParamList& params) {
    if (RunGuarded("query " + query,
                   [&] { PresenterSourceManager::RunQuery(query, params.GetParams(query)); })) {
        return;
    }
    // Otherwise the model of an earlier run would be shown as if it were this run's answer.
    if (PresenterSourceModel* source = PresenterSourceManager::GetSourceModel(query)) source->data = nullptr;
}

}  // namespace

void PresenterScreen::Describe(Fields& f) {
    Component::Describe(f);
    f("type", type)("useLoadingScreen", useLoadingScreen)("hideAnywayOnOpenScreen", hideAnywayOnOpenScreen);
    f("permanent", permanent)("presenterTabs", presenterTabs)("tabHandler", tabHandler);
    f("currentTab", currentTab)("EventLoaded", EventLoaded)("EventDisplayed", EventDisplayed);
    f.Value("isLoaded", &PresenterScreen::IsLoaded);
    f.Operation("UIRefresh", &PresenterScreen::UIRefresh).Operation("Close", &PresenterScreen::Close);
    f.Operation("OpenScreen", &PresenterScreen::OpenScreen).Operation("OpenTab", &PresenterScreen::OpenTab);
}

void PresenterScreen::OnCreate() {
    if (presenterTabs.empty()) {
        for (PresenterTab* tab : GetObject().GetAllBelow<PresenterTab>()) presenterTabs.emplace_back(tab);
    }
    if (!tabHandler) tabHandler = GetObject().Get<TabHandler>();
    if (!tabHandler) return;
    // Only a load fills a tab, so the tab set may not uncover one by itself.
    tabHandler->mResetOnEnable = false;
    // Without presenter tabs no presenter belongs to a tab, so all are filled already and only the
    // number needs to be kept. With them, the chosen tab has to be loaded first.
    tabHandler->EventTabChosen.Add(*this, [this](int tab) {
        if (presenterTabs.empty())
            currentTab = tab;
        else
            OpenTab(tab);
    });
}

void PresenterScreen::Load(std::shared_ptr<QueryParamList> params, Callback onLoaded, int tab,
                           Callback onDisplayed) {
    const int loadNumber = ++mLoadNumber;
    // Until Display sets this again, UIRefresh and Renew return at once, so nothing shows a
    // half-loaded state.
    mIsLoaded = false;
    EventLoaded.Clear();
    EventDisplayed.Clear();
    if (tab != -1) currentTab = tab;
    mLoadStartTime = Clock::GetRealTime();
    LogInfo("-------------------------------------------- SCREEN LOADING ----------------------------");

    if (!params) params = std::make_shared<QueryParamList>();
    mParams = params;
    mQueries = PreparePresenters(*params);
    // The loop runs over a copy, because a query can start a nested load that assigns mQueries
    // anew.
    for (const std::string& query : std::vector(mQueries)) {
        RunGuardedQuery(query, *params);
        if (loadNumber != mLoadNumber) return;
    }
    LogLoadTime("[Load Time Queries]:");

    // Capturing this call's locals by reference works only because the event is fired and cleared
    // before Load returns.
    EventLoaded.Add(*this, [&](PresenterScreen*) { Display(loadNumber, onDisplayed); });
    if (onLoaded) EventLoaded.Add(*this, onLoaded);
    EventLoaded(this);
    EventLoaded.Clear();
}

// Returns the queries of the current tab, in the order of their first use.
std::vector<std::string> PresenterScreen::PreparePresenters(QueryParamList& params) {
    // This pass covers all tabs and must come first: GetPresenters below relies on the Tab that
    // Adopt sets. It also empties all the events before the first callback is added, since
    // clearing one later would drop what another presenter of the same query had just added.
    for (Presenter* presenter : GetObject().GetAllBelow<Presenter>()) {
        Adopt(*presenter);
        // Parameters that come back from the back stack hold the callbacks of their last load.
        if (!presenter->StateChangeCallback) continue;
        const Value callbacks =
            params.GetParam(presenter->GetSourceProperty().queryMethodName, "stateCallbacks");
        if (const auto event = callbacks.ToShared<Event<>>()) event->Clear();
    }

    std::vector<std::string> queries;
    for (const auto& presenter : GetPresenters()) {
        // Each presenter is guarded by itself, so one that throws doesn't keep the others from
        // adding their callbacks and parameters.
        CallGuarded(*presenter, [&] {
            presenter->AddStateChangedAction();
            if (presenter->StateChangeCallback) AddStateCallback(params, *presenter);
            if (const auto source = presenter.As<IPermanentParamSource>()) params.AddParam(*source);
        });
        for (const PresenterPropertyProperty* source : presenter->GetSources()) {
            const std::string& query = source->queryMethodName;
            // Presenters that name A, B and again A give the list A, B, so a shared query runs
            // once per load.
            if (!query.empty() && std::ranges::count(queries, query) == 0) queries.push_back(query);
        }
    }
    return queries;
}

void PresenterScreen::Adopt(Presenter& presenter) {
    presenter.screen = this;
    presenter.ResolveBindings();
    const Ref<PresenterTab> tab = presenter.GetObject().GetAbove<PresenterTab>();
    const auto place = std::ranges::find(presenterTabs, tab);
    // A presenter under no tab, or under one that isn't in presenterTabs, gets no Tab and so
    // counts for every tab. Below the second entry it gets that tab, whose index becomes 1.
    presenter.Tab = place == presenterTabs.end() ? nullptr : tab;
    if (presenter.Tab) tab->index = static_cast<int>(place - presenterTabs.begin());
}

void PresenterScreen::Display(int loadNumber, const Callback& onDisplayed) {
    if (loadNumber != mLoadNumber) return;
    // Must be set before UIRefresh, which does nothing on a screen that isn't loaded.
    mIsLoaded = true;
    if (type == Type::Screen) LazyLoader::ResetLazyLoad();
    UIRefresh();
    if (loadNumber != mLoadNumber) return;
    LazyLoader::StartLazyLoad(4);
    LogLoadTime("[Load Time with UI Refresh]:");

    if (onDisplayed) EventDisplayed.Add(*this, onDisplayed);
    EventDisplayed.Add(*this, [this, loadNumber](PresenterScreen*) {
        for (const auto& presenter : GetPresenters()) {
            // An earlier presenter may have destroyed this one or opened another screen.
            if (!presenter || loadNumber != mLoadNumber) continue;
            CallGuarded(*presenter, [&] { presenter->OnScreenDisplayed(*this); });
        }
    });
    EventDisplayed(this);
    if (loadNumber != mLoadNumber) return;
    GetObject().Send("OnPresenterScreenLoaded", {Value(this)});
    LogInfo("-------------------------------------------- SCREEN LOADED ----------------------------");
}

void PresenterScreen::UIRefresh() {
    if (!mIsLoaded) return;
    const int loadNumber = mLoadNumber;
    Refresh([](Presenter&) { return true; });
    // The tab is shown after its presenters are refreshed, and not at all if one of them has
    // started another load.
    if (loadNumber == mLoadNumber && tabHandler) tabHandler->ShowTab(currentTab);
}

void PresenterScreen::ShowNews() { Renew(false, {}); }
void PresenterScreen::Renew(const Callback& onDisplayed) { Renew(true, onDisplayed); }

void PresenterScreen::Renew(bool showsAll, const Callback& onDisplayed) {
    if (!mIsLoaded) return;
    const int loadNumber = mLoadNumber;
    // Has to be recorded before the queries run again, as the state to compare with. Presenters
    // whose inputs are unchanged by the new answers are then left out of the refresh.
    const FilledInputs inputs(GetPresenters());
    const std::vector<std::string> changed = RerunQueries();
    if (loadNumber != mLoadNumber || (changed.empty() && !showsAll)) return;
    mIsRenewing = true;
    Refresh([&](Presenter& presenter) {
        return (showsAll || DependsOn(presenter, changed)) && !inputs.IsUnchanged(presenter);
    });
    // Reset before the load number is checked, or the flag would stay set when a presenter has
    // opened another screen.
    mIsRenewing = false;
    if (loadNumber != mLoadNumber) return;
    LazyLoader::StartLazyLoad(4);
    if (onDisplayed) onDisplayed(this);
    GetObject().Send("OnPresenterScreenRenewed", {Value(this)});
}

std::vector<std::string> PresenterScreen::RerunQueries() {
    std::vector<std::string> changed;
    for (const std::string& query : std::vector(mQueries)) {
        const QueryType* type = QueryType::Find(query);
        // Requests are not repeated by a renewal, and names without a query type are passed over.
        if (!type || type->IsRequest()) continue;
        // A query that throws isn't listed as changed, so its presenters keep what they show,
        // whereas a failure during a load empties the model.
        RunGuarded("query " + query, [&] {
            if (PresenterSourceManager::RerunQuery(query, mParams->GetParams(query)))
                changed.push_back(query);
        });
    }
    return changed;
}

void PresenterScreen::Refresh(const PresenterTest& isDue) {
    const int loadNumber = mLoadNumber;
    // Lists are built first, because the presenters in their new rows must exist when
    // GetPresenters collects them. Then all due presenters get BeforeUIRefresh before the first
    // one refreshes.
    BuildListPresenters(GetObject(), 1, isDue);
    std::vector<Ref<Presenter>> presenters = GetPresenters();
    std::erase_if(presenters, [&](const auto& presenter) { return !isDue(*presenter); });
    for (const auto& presenter : presenters) {
        if (presenter) CallGuarded(*presenter, [&] { presenter->BeforeUIRefresh(); });
    }
    for (const auto& presenter : presenters) {
        if (presenter) presenter->UIRefresh();
        if (loadNumber != mLoadNumber) return;  // it has opened another screen
    }
}

void PresenterScreen::BuildListPresenters(const SceneObject& root, int depth, const PresenterTest& isDue) {
    std::vector<Ref<ListPresenter>> lists;
    // Collected before any is built, as building changes the tree that is being searched. Depth 1
    // builds the outer lists, and the call for depth 2 then looks inside each of them for the
    // lists that its rows have brought.
    for (ListPresenter* list : root.GetAllBelow<ListPresenter>()) {
        if (list->hasDepth(depth) && PresenterOnCurrentTab(*list) && isDue(*list)) lists.emplace_back(list);
    }
    for (const auto& list : lists) {
        if (list) CallGuarded(*list, [&] { list->Build(); });
        if (list) BuildListPresenters(list->GetObject(), depth + 1, isDue);
    }
}

std::vector<Ref<Presenter>> PresenterScreen::GetPresenters() const {
    std::vector<Ref<Presenter>> presenters;
    for (Presenter* presenter : GetObject().GetAllBelow<Presenter>()) {
        if (PresenterOnCurrentTab(*presenter)) presenters.emplace_back(presenter);
    }
    return presenters;
}

bool PresenterScreen::PresenterOnCurrentTab(const Presenter& presenter) const {
    return !presenter.Tab || presenter.Tab == GetActivePresenterTab();
}

PresenterTab* PresenterScreen::GetActivePresenterTab() const {
    // With three tabs, -1 and 3 both give null, and then only presenters without a tab are on the
    // current one.
    if (currentTab < 0 || currentTab >= std::ssize(presenterTabs)) return nullptr;
    return presenterTabs[static_cast<std::size_t>(currentTab)].Get();
}

void PresenterScreen::OpenScreen(const std::string& name) { PresenterNavigator::OpenScreen(name); }

void PresenterScreen::OpenTab(int tab) { PresenterNavigator::OpenScreen(GetName(), nullptr, tab); }

void PresenterScreen::Close() {
    if (auto* animated = GetObject().Get<AnimatedScreen>()) return animated->Hide();
    GetObject().SetActive(false);
}

void PresenterScreen::LogLoadTime(std::string_view label) const {
    // Counted from the start of Load, so the time after the refresh includes that of the queries.
    LogInfo(std::string(label) + Numbers::ToText(static_cast<float>(Clock::GetRealTime() - mLoadStartTime)));
}
