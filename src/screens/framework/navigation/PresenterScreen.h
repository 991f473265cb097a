#pragma once

#include <functional>
#include <memory>

#include "scene/Component.h"

class ListPresenter;
class Presenter;
class QueryParamList;
class TabHandler;

// Marks the root of one tab of a screen. Only the presenters of the current tab run queries and refresh.
class PresenterTab : public Component {
public:
    int index = 0;  // in its screen
};

// The root of a full screen, window or modal: runs the queries that the presenters below it name, and
// refreshes these.
class PresenterScreen : public Component {
public:
    enum class Type { Screen, Window, Modal };  // each lies over those before it

    // A listener that deals with the opening itself sets `redirected`.
    struct BeforeLoadState {
        bool redirected = false;
        std::string screenName;
        int screenTab = -1;
    };
    using Callback = std::function<void(PresenterScreen*)>;

    Type type = Type::Screen;
    bool useLoadingScreen = true;
    bool hideAnywayOnOpenScreen = true;            // when it is opened while it is shown
    bool permanent = false;                        // no other screen hides it
    std::vector<Ref<PresenterTab>> presenterTabs;  // all below it, unless set
    Ref<TabHandler> tabHandler;                    // that of its own object, unless set
    int currentTab = 0;

    Event<BeforeLoadState&> BeforeLoadScreen;
    // Each load takes out the listeners that code has added. Scripts describe the operation
    // "OnPresenterScreenLoaded" instead, which is sent to all below the screen.
    Event<PresenterScreen*> EventLoaded;
    Event<PresenterScreen*> EventDisplayed;

    void Describe(Fields& f) override;

    // Runs the queries, refreshes and displays, all before it returns. Tab -1 keeps the current one.
    void Load(std::shared_ptr<QueryParamList> params, Callback onLoaded = {}, int tab = -1,
              Callback onDisplayed = {});
    // The load that is running goes no further.
    void AbandonLoad() { ++mLoadNumber; }
    bool IsLoaded() const { return mIsLoaded; }

    // Shows the queries' last models again, without running them.
    void UIRefresh();

    // Runs the queries once more, with the parameters of the last load, and refreshes in place what reads one
    // that answers something else now. Nothing is opened, closed or scrolled, what a person has typed, ticked
    // or chosen stays, and where nothing has changed, nothing is touched. After a change
    // "OnPresenterScreenRenewed" is sent to all below the screen.
    void ShowNews();
    // The same with all that it shows, also where its queries answer as before, as if it were opened now.
    // `onDisplayed` comes before the message.
    void Renew(const Callback& onDisplayed);
    bool IsRenewing() const { return mIsRenewing; }

    bool PresenterOnCurrentTab(const Presenter& presenter) const;
    int GetActiveTab() const { return currentTab; }
    PresenterTab* GetActivePresenterTab() const;

    // For buttons.
    void OpenScreen(const std::string& name);
    void OpenTab(int tab);
    void Close();  // through its animation, if it has one

protected:
    void OnCreate() override;

private:
    using PresenterTest = std::function<bool(Presenter&)>;

    std::vector<Ref<Presenter>> GetPresenters() const;  // of the current tab, parents first
    void Adopt(Presenter& presenter);
    std::vector<std::string> PreparePresenters(QueryParamList& params);
    void Display(int loadNumber, const Callback& onDisplayed);
    std::vector<std::string> RerunQueries();  // answers those with another model than before
    void Renew(bool showsAll, const Callback& onDisplayed);
    void Refresh(const PresenterTest& isDue);
    void BuildListPresenters(const SceneObject& root, int depth, const PresenterTest& isDue);
    void LogLoadTime(std::string_view label) const;

    std::shared_ptr<QueryParamList> mParams;  // of the last load
    std::vector<std::string> mQueries;        // that it has run
    bool mIsRenewing = false;
    bool mIsLoaded = false;
    int mLoadNumber = 0;
    double mLoadStartTime = 0;
};

template <>
struct EnumNames<PresenterScreen::Type> {
    static constexpr std::array names{"Screen", "Window", "Modal"};
};
