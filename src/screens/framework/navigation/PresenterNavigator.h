#pragma once

#include <optional>

#include "program/QuitHandlerManager.h"
#include "screens/framework/NameCheck.h"
#include "screens/framework/QueryParamList.h"
#include "screens/framework/navigation/PresenterScreen.h"

// One opening of a screen.
struct PresenterScreenStackItem {
    std::string screenName;
    PresenterScreen::Type screenType = PresenterScreen::Type::Screen;
    int tab = -1;
    std::shared_ptr<QueryParamList> queryParams;
};

// Opens screens by the name of their object, hides what they cover, and finds the way back. Without an
// instance, or for a name that no screen has, nothing happens.
class PresenterNavigator : public Component, public Model::IQuitHandler, public INameHolder {
public:
    using Names = std::vector<std::string>;
    using DuplicateTest = std::function<bool(const PresenterScreenStackItem& current,
                                             const PresenterScreenStackItem& candidate)>;

    static Ref<PresenterNavigator> Instance;
    static std::vector<PresenterScreenStackItem> screenStack;  // newest last; outlives the scene
    static Event<> EventApplicationQuit;    // the program pauses or ends outside the book screen
    static Event<> EventFullScreenOpening;  // before the other screens are hidden

    Ref<SceneObject> screenCanvas;
    std::string firstScreen;
    Names acceptedReturnScreens;  // to which a new entry into the scene may return
    Ref<SceneObject> loaderScreen;

    void Describe(Fields& f) override;
    void TellNames(NameCheck& check) const override;

    // Tab -1 keeps the screen's current one.
    static void OpenScreen(std::string_view name, std::shared_ptr<QueryParamList> params = nullptr,
                           int tab = -1);
    // Reopens the latest earlier full screen that is accepted and no duplicate of the present one, or else
    // the default. Without `accepted` only the one before the present one is considered.
    static void OpenBackScreen(const std::optional<Names>& accepted, std::string_view defaultScreen,
                               const DuplicateTest& isDuplicate = {});

    static PresenterScreen* GetActivePresenterScreen();  // the full screen that is shown
    static void RenewActiveScreen();                     // as if it was opened now
    static PresenterScreen* GetPresenterScreen(std::string_view name);
    // Whether it is shown, and nothing else on its layer or above.
    static bool IsActiveScreen(const PresenterScreen& screen);
    static void SetLoaderScreenVisibility(bool isVisible);

    Names GetScreenNames() const;

    void OnMyAppQuit() override;
    void OnMyAppReturned() override {}

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    // All screens that are open, as if they were opened now.
    void RenewScreens(const PresenterScreen::Callback& onDisplayed) const;
    void ShowInNewShape();
    void OnConnected() { mIsConnectionNew = true; }
    void Open(PresenterScreen& target, std::shared_ptr<QueryParamList> params, int tab);
    void HideScreensFor(const PresenterScreen& target);
    static void OnScreenLoaded(PresenterScreen* screen);
    std::string GetActiveScreenName() const;

    std::vector<Ref<PresenterScreen>> mScreens;
    std::vector<Ref<PresenterScreen>> mLoading;  // several when a load opens a further screen
    bool mHasOpened = false;
    bool mIsConnectionNew = false;  // and what has failed without one is still to be made up for
};
