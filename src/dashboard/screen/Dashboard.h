#pragma once

#include "screens/framework/navigation/PresenterScreen.h"

class StringPresenter;

// What the dashboard's buttons do. On the screen itself it also prepares each opening.
class Dashboard : public Component {
public:
    enum Tab { Profile, Settings, Family };
    static constexpr const char* screenName = "Dashboard";

    Event<> onEnteredFromLibrary;

    void Describe(Fields& f) override;

    static void SetCurrentChild(const std::string& userId);  // any other id than a child's is ignored
    void OnLogout();
    void OnOpenDashboard(PresenterScreen::BeforeLoadState& state);

protected:
    void OnCreate() override;

private:
    void SetCurrentChildFrom(StringPresenter* idPresenter);
};
