// Which microphone the voice games record from.
#include <algorithm>

#include "base/Preferences.h"
#include "book_runtime/player/MicrophoneUtils.h"
#include "media/Microphone.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "scene/Template.h"
#include "text/Text.h"

// Remembers the choice by name, since the order changes when devices come and go.
class MicrophoneUtilsExtended : public MicrophoneUtils {
public:
    static void SetActiveId(const std::string& device) { Preferences::Set(preference, device); }

    // Gives an empty name when the chosen device isn't connected. The preference itself is left
    // alone, so the choice holds again once the device is plugged back in.
    std::string GetMicrophone() const override {
        const std::string chosen = Preferences::GetText(preference);
        return std::ranges::count(Microphone::GetDevices(), chosen) ? chosen : "";
    }

    // Looks the name up in the present list. With A, B, C and C chosen the result is 2; without A
    // it is 1, and without C it falls back to 0. An empty list also gives 0, so the index alone
    // doesn't prove that there is a device.
    int GetMicrophoneIndex() override {
        const auto devices = Microphone::GetDevices();
        const auto chosen = std::ranges::find(devices, GetMicrophone());
        return chosen == devices.end() ? 0 : static_cast<int>(chosen - devices.begin());
    }

private:
    static constexpr const char* preference = "MicrophoneUtilsActiveDevice";
};

// One microphone of the list. It keeps the name that it shows: a device may be unplugged meanwhile.
class SelectAudioItem : public Component {
public:
    Event<> OnAudioSelected;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f("audioTitle", audioTitle)("activeGO", activeGO)("buttonGO", buttonGO);
        f.Operation("SelectAudio", &SelectAudioItem::SelectAudio);
    }

    // The row in use shows its mark and the others show their button, so the active microphone
    // can't be chosen again.
    void SetAudioInput(std::string device, bool isSelected) {
        mDevice = std::move(device);
        audioTitle->SetText(mDevice);
        activeGO->SetActive(isSelected);
        buttonGO->SetActive(!isSelected);
    }

    // Saves before raising the event, because the listener rebuilds the list from the saved
    // choice. The event must stay the last step: the rebuild destroys this very row.
    void SelectAudio() {
        MicrophoneUtilsExtended::SetActiveId(mDevice);
        OnAudioSelected();
    }

private:
    Ref<Text> audioTitle;
    Ref<SceneObject> activeGO;
    Ref<SceneObject> buttonGO;
    std::string mDevice;
};

// Lists the microphones.
class AudioInputManager : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("itemPrefab", itemPrefab)("container", container);
        f("shownWithDevices", mShownWithDevices)("shownWithoutDevices", mShownWithoutDevices);
        f.Operation("Refresh", &AudioInputManager::Refresh);
    }

    // Builds all rows anew instead of updating them, so the devices and the mark always come from
    // the same moment.
    void Refresh() {
        for (SceneObject* row : container->GetChildren()) row->Destroy();
        const auto devices = Microphone::GetDevices();
        // With no devices the loop doesn't run, so the fallback index 0 marks nothing.
        const int active = MicrophoneUtils::GetActiveMicrophoneIndex();
        for (int index = 0; index < std::ssize(devices); ++index) {
            auto* item = SceneObject::Copy(itemPrefab, container.Get()).Get<SelectAudioItem>();
            item->SetAudioInput(devices[index], index == active);
            item->OnAudioSelected.Add(this, &AudioInputManager::Refresh);
        }
        if (mShownWithDevices) mShownWithDevices->SetActive(!devices.empty());
        if (mShownWithoutDevices) mShownWithoutDevices->SetActive(devices.empty());
    }

protected:
    // Nothing here listens for devices being plugged in, so the list catches up when it is shown
    // again or when Refresh is called.
    void OnEnable() override { Refresh(); }

private:
    Template itemPrefab;
    Ref<SceneObject> container;
    Ref<SceneObject> mShownWithDevices;
    Ref<SceneObject> mShownWithoutDevices;
};

REGISTER_COMPONENT(MicrophoneUtilsExtended);
REGISTER_COMPONENT(SelectAudioItem);
REGISTER_COMPONENT(AudioInputManager);
