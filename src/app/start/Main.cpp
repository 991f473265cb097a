#include "data_model/providers/IAppSettingsDatabase.h"
#include "device/Device.h"
#include "draw/Screen.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "session/Users.h"
#include "ui/Keys.h"
#include "ui_kit/sound/InterfaceSounds.h"

// The root of the main scene: applies what was set in earlier runs.
class Main : public Component {
protected:
    void OnCreate() override {
        PresenterNavigator::EventFullScreenOpening.Add(this, &Main::OnFullScreenOpening);
    }

    void OnStart() override {
        if (!InterfaceSounds::Instance) return;
        InterfaceSounds::Instance->SoundsEnabled = LocalData::settingsDatabase().Settings().uiSounds;
    }

private:
    // The way back never leads to what somebody else has left.
    void OnFullScreenOpening() {
        const auto user = Users::GetActive();
        const std::string userId = user ? user->GetId() : "";
        const auto before = std::exchange(mUserId, userId);
        if (before && *before != userId) PresenterNavigator::screenStack.clear();
    }

    std::optional<std::string> mUserId;  // when a screen was last opened
};

// A phone's back key sends the program to the background, on every screen.
class AndroidNativeBackButton : public Component {
protected:
    void OnFrame() override {
        const auto platform = Device::Get().platform;
        const bool isPhone = platform == Device::Platform::Android || platform == Device::Platform::IOS;
        if (isPhone && Keys::IsPressedNow(Key::Back)) Screen::Minimize();
    }
};

REGISTER_COMPONENT(Main);
REGISTER_COMPONENT(AndroidNativeBackButton);
