/*
 * Holds the settings in one static object, made on first use, and tells listeners through an event
 * for each setting. Text highlight and page turning go through SetWithNarration, which refuses to
 * switch them on while narration is off and copies the result to a second setting, the original.
 * SetNarration reads these originals to bring both back when narration returns. Copying and
 * restoring start only after SetOriginalValuesLoaded(true).
 */
#include "book_runtime/player/BookSettings.h"

namespace {

struct Setting {
    explicit Setting(bool isOnAtFirst) : isOn(isOnAtFirst) {}

    bool isOn;
    BookSettings::BoolCallback event;

    // Stores the value before raising the event, so a listener that calls the getter sees the new
    // one. An unchanged value raises nothing, which also ends the loop when a listener sets the
    // same value again.
    void Set(bool value) {
        if (isOn == value) return;
        isOn = value;
        event(value);
    }
};

struct Settings {
    Setting narration{true};
    Setting textHighlight{true};
    Setting syllabication{false};
    Setting resumeReading{false};
    Setting turnPage{true};
    Setting gameNarration{true};
    Setting highlightOriginal{true};
    Setting turnPageOriginal{true};
    bool areOriginalsLoaded = false;

    // For settings that can be on only while narration is.
    void SetWithNarration(Setting& setting, Setting& original, bool value) {
        if (setting.isOn == value) return;
        // Asking for on while narration is off gives false, and the event below still reports that
        // false, so listeners learn that the request was refused.
        setting.isOn = value && narration.isOn;
        if (areOriginalsLoaded) original.Set(setting.isOn);
        setting.event(setting.isOn);
    }

    void SwitchOffWithNarration(Setting& setting, Setting& original) {
        // Switching off also writes false to the original, so the earlier value is kept here and
        // written back afterwards. If highlight was on, its original goes to false and then to
        // true again, and its listeners hear both changes.
        const bool wasOn = setting.isOn;
        SetWithNarration(setting, original, false);
        original.Set(wasOn);
    }
};

Settings& Get() {
    static Settings settings;
    return settings;
}

}  // namespace

namespace BookSettings {

bool GetNarration() { return Get().narration.isOn; }
void SetNarration(bool aIsOn) {
    Settings& all = Get();
    if (all.narration.isOn == aIsOn) return;
    // Has to come before the restoring below, since SetWithNarration reads the narration value and
    // would refuse to switch the others on.
    all.narration.Set(aIsOn);
    if (!all.areOriginalsLoaded) return;
    if (aIsOn) {
        SetTextHighlight(all.highlightOriginal.isOn);
        SetTurnPage(all.turnPageOriginal.isOn);
    } else {
        all.SwitchOffWithNarration(all.textHighlight, all.highlightOriginal);
        all.SwitchOffWithNarration(all.turnPage, all.turnPageOriginal);
    }
}
BoolCallback& OnEnableNarration() { return Get().narration.event; }

bool GetTextHighlight() { return Get().textHighlight.isOn; }
void SetTextHighlight(bool aIsOn) {
    Get().SetWithNarration(Get().textHighlight, Get().highlightOriginal, aIsOn);
}
BoolCallback& OnEnabaleHighlight() { return Get().textHighlight.event; }

bool GetSyllabication() { return Get().syllabication.isOn; }
void SetSyllabication(bool aIsOn) { Get().syllabication.Set(aIsOn); }
BoolCallback& OnChangeSyllabication() { return Get().syllabication.event; }

bool GetResumeReading() { return Get().resumeReading.isOn; }
void SetResumeReading(bool aIsOn) { Get().resumeReading.Set(aIsOn); }
BoolCallback& OnChangeResumeReading() { return Get().resumeReading.event; }

bool GetTurnPage() { return Get().turnPage.isOn; }
void SetTurnPage(bool aIsOn) { Get().SetWithNarration(Get().turnPage, Get().turnPageOriginal, aIsOn); }
BoolCallback& OnChangeTurnPage() { return Get().turnPage.event; }

bool GetGameNarration() { return Get().gameNarration.isOn; }
void SetGameNarration(bool aIsOn) { Get().gameNarration.Set(aIsOn); }
BoolCallback& OnChangeGameNarration() { return Get().gameNarration.event; }

bool GetTextHighlightOriginalVal() { return Get().highlightOriginal.isOn; }
// Changes only the remembered value; the highlight itself follows when narration is next switched
// on.
void SetTextHighlightOriginalVal(bool aIsOn) { Get().highlightOriginal.Set(aIsOn); }
BoolCallback& OnChangeHighlightOriginalVal() { return Get().highlightOriginal.event; }

bool GetTurnPageOriginalVal() { return Get().turnPageOriginal.isOn; }
void SetTurnPageOriginalVal(bool aIsOn) { Get().turnPageOriginal.Set(aIsOn); }
BoolCallback& OnChangeTurnPageOriginalVal() { return Get().turnPageOriginal.event; }

void SetOriginalValuesLoaded(bool aAreLoaded) { Get().areOriginalsLoaded = aAreLoaded; }

}  // namespace BookSettings
