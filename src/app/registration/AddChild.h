#pragma once

#include "screens/framework/navigation/PresenterScreen.h"

class SubmitController;

// The screen on which children are added. Whoever opens it says where it leads back to.
class AddChild : public Component {
public:
    void Describe(Fields& f) override;

    static void SetRedirectScreen(const std::string& screen);
    static void SetRedirectScreenTab(int tab);

protected:
    void OnCreate() override;

private:
    void BerforePageLoad(PresenterScreen::BeforeLoadState& state);
    void OnSetScreen(const std::string& screen) { SetRedirectScreen(screen); }
    void OnSetTab(int tab) { SetRedirectScreenTab(tab); }
    void SetRedirectScreenNotOnAndroidIOS(const std::string& screen);
    void SetRedirectScreenTabNotOnAndroidIOS(int tab);
    void ApplyRedirect(SubmitController* submit);
};
