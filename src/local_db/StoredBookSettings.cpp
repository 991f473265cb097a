/*
 * Takes each setting through the same two steps: push the stored value into BookSettings, then
 * listen for changes and write them back. The listeners keep a reference to `settings`, so it has
 * to outlive them.
 */
#include "local_db/StoredBookSettings.h"

#include "book_runtime/player/BookSettings.h"
#include "data_model/providers/IAppSettingsDatabase.h"

void StoredBookSettings::Connect(AppSettings& settings) {
    // Static, since the listeners are added in its name and have to last beyond this call.
    static const Subscriber owner;
    const auto connect = [&](bool AppSettings::*stored, void (*set)(bool),
                             BookSettings::BoolCallback& changed) {
        set(settings.*stored);
        changed.Add(owner, [&settings, stored](bool isOn) { settings.*stored = isOn; });
    };
    // Highlight can be switched on only while narration is, and narration is on at first; page turning
    // follows what narration is set to.
    connect(&AppSettings::textHighlighting, BookSettings::SetTextHighlight,
            BookSettings::OnEnabaleHighlight());
    connect(&AppSettings::textHighlightingOriginalValue, BookSettings::SetTextHighlightOriginalVal,
            BookSettings::OnChangeHighlightOriginalVal());
    connect(&AppSettings::turnPageOriginalValue, BookSettings::SetTurnPageOriginalVal,
            BookSettings::OnChangeTurnPageOriginalVal());
    connect(&AppSettings::autoNarration, BookSettings::SetNarration, BookSettings::OnEnableNarration());
    connect(&AppSettings::resumeReading, BookSettings::SetResumeReading,
            BookSettings::OnChangeResumeReading());
    // Page turning gets its listener only here, so what SetNarration did to it above was not
    // stored. With narration stored as on and page turning as off, `settings.turnPage` is still
    // false and is now put back.
    connect(&AppSettings::turnPage, BookSettings::SetTurnPage, BookSettings::OnChangeTurnPage());
    connect(&AppSettings::gameNarration, BookSettings::SetGameNarration,
            BookSettings::OnChangeGameNarration());
    BookSettings::SetOriginalValuesLoaded(true);
}
