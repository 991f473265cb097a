/*
 * Reads the speech settings at the first call of Get and hands out the same object from then on.
 */
#include "games/common/SpeechSettings.h"

#include "api/engine/SettingsFile.h"

void SpeechSettings::Describe(Fields& fields) {
    fields("serviceAddress", serviceAddress)("key", key)("userId", userId)("testAddress", testAddress);
}

SpeechSettings& SpeechSettings::Get() {
    static auto settings = ReadSettings<SpeechSettings>("speech");
    return settings;
}
