/*
 * Sets the language in the app's settings to English if the system reports exactly "English", and
 * otherwise to the default one.
 */
#include "app/start/DesktopLanguage.h"

#include "base/Culture.h"
#include "data_model/providers/IAppSettingsDatabase.h"
#include "local_db/LocalData.h"

using Translations::Lang;

void TakeDesktopLanguage() {
    const bool isEnglish = Culture::GetSystemLanguage() == "English";
    LocalData::settingsDatabase().Settings().language = isEnglish ? Lang::en : Translations::defaultLanguage;
}
