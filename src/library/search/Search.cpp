/*
 * Keeps the criteria of the search, runs it and looks after its screen. Typed text starts a search
 * directly, while a topic or type reopens the screen. The search is a routine that goes through
 * the book table in slices of time and starts over if the criteria have changed. `EndSearch` then
 * stores the ordered books, runs the `ShelfSearch` query and refreshes the screen. That query asks
 * for a search in its turn, and `inSearch` is what stops the circle.
 */
#include "library/search/Search.h"

#include "base/Clock.h"
#include "base/Logging.h"
#include "library/order/Ordering.h"
#include "library/search/SearchQueries.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "screens/framework/queries/PresenterSourceManager.h"
#include "ui/ScrollView.h"
#include "ui/TextInput.h"

REGISTER_COMPONENT(Search);
REGISTER_COMPONENT(SearchTypeFilterItem);

namespace {

constexpr double batchTime = 0.1;  // real seconds of searching in one frame

// Keeps a flag set for the life of a routine, also one that fails or goes with its scene.
class FlagKeeper {
public:
    explicit FlagKeeper(bool& flag) : mFlag(flag) { mFlag = true; }
    // A copy would clear the flag when the first of the two goes, with the routine still running.
    FlagKeeper(const FlagKeeper&) = delete;
    ~FlagKeeper() { mFlag = false; }

private:
    bool& mFlag;
};

}  // namespace

void Search::Describe(Fields& f) {
    Component::Describe(f);
    f("searchField", mSearchField)("results", mResults)("loader", mLoader);
    f.Value("inSearch", &Search::IsSearching);
    f.Operation("SubmitText", &Search::SubmitText).Operation("SelectTopic", &Search::SelectTopic);
    f.Operation("OnReset", &Search::OnReset).Operation("ScrollToTop", &Search::ScrollToTop);
    f.Operation("OnPresenterScreenLoaded", &Search::ShowType);
}

void Search::OnCreate() {
    if (!Instance) Instance = this;
    if (auto* screen = GetObject().Get<PresenterScreen>())
        screen->BeforeLoadScreen.Add(this, &Search::DropTopicWithoutBooks);
}

// Searching

SearchCriteria Search::GetCriteria() {
    // The level is read afresh at each call, so the comparisons in `SearchBooks` notice a new
    // level as well as a new text.
    SearchCriteria all = criteria;
    all.level = ChosenLevels::search.Get();
    return all;
}

void Search::StartSearch() {
    // A call during a search is dropped, not queued. Nothing is lost by it, since the running
    // search compares the criteria itself.
    if (inSearch || !PresenterNavigator::Instance) return;
    if (Instance && Instance->mLoader) Instance->mLoader->SetActive(true);
    PresenterNavigator::Instance->StartRoutine(SearchBooks());
}

Routine Search::SearchBooks() {
    const FlagKeeper searching(inSearch);
    LogInfo("IEnumerator SearchBooks started");
    // Gives the loader a frame before the work begins.
    co_await NextFrame();

    SearchCriteria sought;
    Records<Model::Book> found;
    double deadline = Clock::GetRealTime() + batchTime;
    do {
        sought = GetCriteria();
        found.clear();
        const SearchMatcher matcher(sought);
        // Held by the routine, because the loop below goes on over several frames.
        const auto books = LocalData::bookTable().GetAll();
        for (const auto& book : books) {
            if (matcher.IsBookMatch(*book)) found.push_back(book);
            // Up to the deadline the loop runs on without a pause. After it the routine waits a
            // frame and sets a new one, so each slice has its full 0.1 seconds.
            if (Clock::GetRealTime() <= deadline) continue;
            co_await NextFrame();
            deadline = Clock::GetRealTime() + batchTime;
            // Other code gets its turn during the wait, so this is the place to look for a change.
            // The `break` leads to the outer condition, which begins again with an empty `found`
            // and a new matcher.
            if (sought != GetCriteria()) break;
        }
    } while (sought != GetCriteria());
    // Called while `searching` still lives, so a `StartSearch` made from inside it returns at
    // once. Clearing the flag earlier would let each search set off the next.
    EndSearch(Query::OrderResult(std::move(found), OrderedView::ScreenType::Search));
}

void Search::EndSearch(Records<Model::Book> found) {
    // Must come before the query, which builds its shelf from this.
    lastSearchResult = std::move(found);
    PresenterSourceManager::RunQuery("ShelfSearch");
    if (auto* screen = PresenterNavigator::GetPresenterScreen("Search")) screen->UIRefresh();
    if (Instance && Instance->mLoader) Instance->mLoader->SetActive(false);
    LogInfo("EndSearch");
}

// The screen

void Search::SubmitText(const std::string& text) {
    criteria.text = text;
    ScrollToTop();
    StartSearch();
}

void Search::SelectTopic(StringPresenter* topicId) {
    const std::string topic = topicId ? topicId->GetValue() : "";
    // With "a" chosen, "a" again or "All" gives no topic, and "b" gives "b". A missing presenter
    // counts as an empty id and clears it, too.
    criteria.topic = topic == criteria.topic || topic == "All" ? "" : topic;
    Reload();
}

void Search::SelectType(const std::string& type) {
    criteria.type = type == criteria.type ? "" : type;
    Reload();
}

// Starts no search by itself, unlike `SubmitText`.
void Search::OnReset() {
    criteria = {};
    if (mSearchField) mSearchField->SetTextSilently("");
    ScrollToTop();
}

// Its card is gone at such a level, so nobody could give it up.
void Search::DropTopicWithoutBooks(PresenterScreen::BeforeLoadState&) {
    if (criteria.topic.empty()) return;
    // `SearchInput` lists only topics that occur at the present level, and marks the one equal to
    // `criteria.topic`. If none is marked, the chosen topic has no books there.
    const auto topics = Query::SearchInput();
    const auto isChosen = [](const auto& topic) {
        // The cast holds because `SearchInput` adds no other type of item.
        return static_cast<const ScreenModel::SearchTopic&>(*topic).isSelected;
    };
    if (std::ranges::none_of(topics->items, isChosen)) criteria.topic.clear();
}

void Search::ShowType() {
    for (const auto* item : GetObject().GetAllBelow<SearchTypeFilterItem>()) {
        if (item->mark) item->mark->SetActive(item->type == criteria.type);
    }
}

void Search::ScrollToTop() {
    if (!mResults) return;
    // Stopped first, or a list still gliding could move on from the top.
    mResults->StopMovement();
    mResults->SetVerticalPosition(1);
}

void Search::Reload() {
    ScrollToTop();
    PresenterNavigator::OpenScreen(GetName());
}

void SearchTypeFilterItem::Describe(Fields& f) {
    Component::Describe(f);
    f("type", type)("mark", mark)
        .Operation("SetSearchFilterType", &SearchTypeFilterItem::SetSearchFilterType);
}

void SearchTypeFilterItem::SetSearchFilterType() {
    if (Search::Instance) Search::Instance->SelectType(type);
}
