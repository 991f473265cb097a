/*
 * Lists the device's settings for `Fields`, each under a fixed name; a setting that isn't named
 * here stays unknown to it.
 */
#include "base/Fields.h"
#include "data_model/providers/IAppSettingsDatabase.h"

void AppSettings::Describe(Fields& f) {
    f("autoNarration", autoNarration)("textHighlighting", textHighlighting);
    f("textHighlightingOriginalValue", textHighlightingOriginalValue)("resumeReading", resumeReading);
    f("turnPage", turnPage)("turnPageOriginalValue", turnPageOriginalValue);
    f("gameNarration", gameNarration)("wifiDownloadOnly", wifiDownloadOnly)("uiSounds", uiSounds);
    // `ValueForm` turns this into its name, such as "cn".
    f("language", language);
}
