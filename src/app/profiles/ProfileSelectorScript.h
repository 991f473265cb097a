#pragma once

#include "screens/framework/navigation/PresenterScreen.h"

class StringPresenter;

// The way from a chosen profile to the library, through the steps of the set-up that a child has yet to take.
class ProfileSelectorScript : public Component {
public:
    enum class ScreenOrder { None, AvatarPickerReg, TopicPickerReg, TestLauncher, Library };

    void Describe(Fields& f) override;

    static void ProcessLoggedInFirstScreen();
    static void ProcessNextScreen(ScreenOrder finished);
    static ScreenOrder GetScreenBeforeLibrary(ScreenOrder finished);

protected:
    void OnCreate() override;

private:
    void BerforePageLoad(PresenterScreen::BeforeLoadState& state);
    void AutoOpenAvatarOrTopicSelector();
    void SwitchUser();

    Ref<StringPresenter> mIdPresenter;  // of the card that it stands on; on the screen, of the account
};
