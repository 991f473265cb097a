#pragma once

#include "base/FormatError.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "base/Preferences.h"

// A preference that is missing or can't be read leaves the target as it is.
template <class T>
void ReadStoredJson(const std::string& key, T& target) {
    const std::string text = Preferences::GetText(key);
    try {
        if (!text.empty()) Json::Read(text, target);
    } catch (const FormatError& error) {
        LogError("[ERROR] " + key + ": " + error.what());
    }
}
