#include <algorithm>

#include "base/Culture.h"
#include "base/FormatError.h"
#include "base/Json.h"
#include "base/Preferences.h"
#include "library/home/LibraryScroller.h"
#include "notifications/LocalNotifications.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/ListPresenter.h"
#include "screens/framework/forms/SubmitController.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/pictures/LazyLoader.h"
#include "screens/framework/queries/QueryConstants.h"
#include "session/Restrictions.h"
#include "session/Users.h"

namespace {

// Who has seen the library on one day.
struct Welcome {
    static constexpr const char* preference = "welcome_users";

    std::vector<Model::Text> usersIds;  // a guest has no id
    std::string dataTime;               // "2024-03-05"

    void Describe(Fields& f) { f("usersIds", usersIds)("dataTime", dataTime); }

    static Welcome Read() {
        try {
            return Json::Read<Welcome>(Preferences::GetText(preference, "{}"));
        } catch (const FormatError&) {
            return {};
        }
    }
};

// What the library's screen does beside showing its queries.
class Library : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("OnPresenterScreenRenewed", &Library::OnPresenterScreenRenewed);
        f.Operation("OnSubmitToDashboard", &Library::OnSubmitToDashboard);
        f.Operation("OpenWelcomeScreen", &Library::OpenWelcomeScreen);
    }

private:
    void OnCreate() override {
        if (auto* screen = GetObject().Get<PresenterScreen>())
            screen->BeforeLoadScreen.Add(this, &Library::OnBeforeLoad);
    }

    void OnBeforeLoad(PresenterScreen::BeforeLoadState& state) {
        PresenterScreen& screen = *GetObject().Get<PresenterScreen>();
        CheckTodayWelcome();
        FollowUser(screen);
        ReleaseTilesOfOtherTabs(screen, state.screenTab == -1 ? screen.currentTab : state.screenTab);
    }

    // The tab that the last user left open may not exist for this one.
    void FollowUser(PresenterScreen& screen) {
        const auto user = Users::GetActive();
        const std::string userId = user ? user->GetId() : "";
        if (std::exchange(mUserId, userId) == userId) return;
        screen.currentTab = 0;
        if (auto* scroller = GetObject().Get<LibraryScroller>()) scroller->ScrollToTop();
    }

    // A child who was removed on another device leaves the library to its parent, who has other tabs.
    void OnPresenterScreenRenewed(PresenterScreen* screen) {
        const auto user = Users::GetActive();
        if ((user ? user->GetId() : "") != mUserId) screen->OpenTab(0);
    }

    // Every load goes through all objects of the screen, and tiles that are kept hold on to their covers.
    static void ReleaseTilesOfOtherTabs(const PresenterScreen& screen, int shownTab) {
        int index = 0;
        for (const auto& tab : screen.presenterTabs) {
            if (index++ == shownTab || !tab) continue;
            for (ListItemPresenter* item : tab->GetObject().GetAllBelow<ListItemPresenter>())
                item->GetObject().Destroy();
        }
    }

    void OnSubmitToDashboard(SubmitController& button) {
        constexpr int profileTab = 0;
        constexpr int settingsTab = 1;
        button.activeTabIndex =
            Users::GetActive() && Restrictions::IsUserDataAvailable() ? profileTab : settingsTab;
    }

    // Before the queries, so that the bell counts the notice.
    void CheckTodayWelcome() {
        LocalNotifications::CheckNoChild();
        Welcome record = Welcome::Read();
        const std::string today = Culture::FormatDate(Query::GetNow(), "yyyy-MM-dd");
        if (record.dataTime < today) record = {{}, today};
        const auto user = Users::GetActive();
        const Model::Text userId = user ? user->id : std::nullopt;
        if (std::ranges::count(record.usersIds, userId) > 0) return;
        record.usersIds.push_back(userId);
        Preferences::Set(Welcome::preference, Json::Write(record));
    }

    // After the covers, whose requests would hold up its badge, and after a promotion. Whoever has gone on by
    // then is left alone.
    void OpenWelcomeScreen() {
        if (!IsRunning() || !Restrictions::IsWelcomeScreenAvaialble()) return;
        const auto* screen = GetObject().Get<PresenterScreen>();
        const bool isCovered = screen && !PresenterNavigator::IsActiveScreen(*screen);
        if (isCovered || LazyLoader::HasWaitingRequests()) return CallLater("OpenWelcomeScreen", 0.2f);
        PresenterNavigator::OpenScreen("Welcome");
    }

    std::string mUserId;
};

REGISTER_COMPONENT(Library);

}  // namespace
