/*
 * Ties the switches of the settings tab to the stored settings and shows how much storage is used.
 * At the start each switch takes its stored value, and from then on writes its changes back
 * through a setter. Where a setting has a change event, the switch also follows changes made
 * elsewhere. Storage is measured whenever the tab is enabled and again when the screen for
 * managing it hides. A layout may leave out switches, texts or the bar, which are then skipped.
 */
#include <filesystem>

#include "api/engine/ServiceSettings.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "book_runtime/player/BookSettings.h"
#include "data_model/providers/IAppSettingsDatabase.h"
#include "device/Application.h"
#include "draw/Image.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/layout/AnimatedScreen.h"
#include "text/Text.h"
#include "ui/Toggle.h"
#include "ui_kit/sound/InterfaceSounds.h"

namespace {

// Sets commas from the right: 1234567 becomes "1234,567" and then "1,234,567 MB". The signed size
// matters, since two digits give a place of -1, which ends the loop at once where an unsigned
// value would wrap around.
std::string FormatMegabytes(std::uintmax_t megabytes) {
    std::string digits = std::to_string(megabytes);
    for (auto place = std::ssize(digits) - 3; place > 0; place -= 3) digits.insert(place, ",");
    return digits + " MB";
}

// Changes the stored setting and also the running sound player, if there is one, so the switch is
// heard at once.
void SetUiSounds(bool isOn) {
    LocalData::settingsDatabase().Settings().uiSounds = isOn;
    if (InterfaceSounds::Instance) InterfaceSounds::Instance->SoundsEnabled = isOn;
}

}  // namespace

// The switches of the settings tab, and how full the device is.
class Settings : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("narration", AutoNarrationToogle)("highlight", TextHighlightToogle)("resume", ResumeReadingToogle);
        f("pageTurn", PageTurnToggle)("gameNarration", GameNarrationToogle)("sounds", UISoundsToogle);
        f("totalStorageText", totalStorageText)("freeStorageText", freeStorageText)("spaceBar", mSpaceBar);
        f("manageScreenName", manageScreenName);
        f.Operation("ManageSotrage", &Settings::ManageSotrage).Operation("OpenPolicy", &Settings::OpenPolicy);
    }

    void ManageSotrage() { PresenterNavigator::OpenScreen(manageScreenName); }
    void OpenPolicy() { Application::OpenAddress(ServiceSettings::Get().policyAddress); }

    void SetStorage() {
        std::error_code error;
        const auto space = std::filesystem::space(Folders::GetData(), error);
        // Leaves the earlier figures standing when the space can't be read. A capacity of zero
        // would also make the bar's share below a division by zero.
        if (error || space.capacity == 0) return;
        // Shifting by 20 turns bytes into units of 1,048,576. A total of 65536 with 16384
        // available gives 49152 used, which fills the bar to 0.75.
        const std::uintmax_t total = space.capacity >> 20, free = space.available >> 20, used = total - free;
        LogInfo("\nSpaceAvailable : " + std::to_string(used) + " MB / " + std::to_string(total) + " MB\n");
        if (totalStorageText) totalStorageText->SetText(FormatMegabytes(total));
        if (freeStorageText) freeStorageText->SetText(FormatMegabytes(free));
        if (mSpaceBar) mSpaceBar->SetFillAmount(static_cast<float>(used) / static_cast<float>(total));
    }

protected:
    void OnStart() override {
        using namespace BookSettings;
        // Space may have been freed on that screen while this tab stayed enabled, so OnEnable
        // alone wouldn't update the figures.
        if (auto* screen = PresenterNavigator::GetPresenterScreen(manageScreenName)) {
            if (auto* window = screen->GetObject().Get<AnimatedScreen>())
                window->EventHide.Add(this, &Settings::SetStorage);
        }
        SetBinding(AutoNarrationToogle, GetNarration(), SetNarration, &OnEnableNarration());
        SetBinding(TextHighlightToogle, GetTextHighlight(), SetTextHighlight, &OnEnabaleHighlight());
        SetBinding(ResumeReadingToogle, GetResumeReading(), SetResumeReading, &OnChangeResumeReading());
        SetBinding(PageTurnToggle, GetTurnPage(), SetTurnPage, &OnChangeTurnPage());
        SetBinding(GameNarrationToogle, GetGameNarration(), SetGameNarration, &OnChangeGameNarration());
        SetBinding(UISoundsToogle, LocalData::settingsDatabase().Settings().uiSounds, SetUiSounds, nullptr);

        // The event tells only of later changes, so the present state has to be applied once by
        // hand.
        FollowNarration(GetNarration());
        OnEnableNarration().Add(this, &Settings::FollowNarration);
    }

    void OnEnable() override { SetStorage(); }

private:
    // Links a switch and a setting in both directions. The silent calls keep this from going round
    // in circles: a tap calls the setter, and the event that comes back moves the switch without
    // calling the setter again. Pass null for a setting that has no event, as with the interface
    // sounds.
    void SetBinding(const Ref<Toggle>& toggle, bool isOn, void (*set)(bool), Event<bool>* changed) {
        if (!toggle) return;
        toggle->SetOnSilently(isOn);
        toggle->onValueChanged.Add(*this, [set](bool value) { set(value); });
        if (!changed) return;
        // Holds its own reference and tests it on each call, since the switch may be gone when the
        // setting changes.
        changed->Add(*this, [toggle](bool value) {
            if (toggle) toggle->SetOnSilently(value);
        });
    }

    // Neither can be on without narration.
    void FollowNarration(bool isNarrated) {
        // Only locks the two switches; their values are not touched here.
        if (TextHighlightToogle) TextHighlightToogle->SetInteractable(isNarrated);
        if (PageTurnToggle) PageTurnToggle->SetInteractable(isNarrated);
    }

    Ref<Toggle> AutoNarrationToogle;
    Ref<Toggle> TextHighlightToogle;
    Ref<Toggle> ResumeReadingToogle;
    Ref<Toggle> PageTurnToggle;
    Ref<Toggle> GameNarrationToogle;
    Ref<Toggle> UISoundsToogle;
    Ref<Text> totalStorageText;
    Ref<Text> freeStorageText;
    Ref<Image> mSpaceBar;
    std::string manageScreenName;
};

REGISTER_COMPONENT(Settings);
