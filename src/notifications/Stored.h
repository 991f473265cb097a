#pragma once

#include "base/DateTime.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "base/Preferences.h"

// What notices and pop-ups remember between two runs: records in the preferences.
namespace Stored {

// An empty record when there is none, or none that can be read.
template <class T>
T Load(std::string_view key) {
    const std::string text = Preferences::GetText(key);
    try {
        if (!text.empty()) return Json::Read<T>(text);
    } catch (const FormatError& error) {
        LogWarning("The preference " + std::string(key) + " is ignored: " + error.what());
    }
    return {};
}

template <class T>
void Save(std::string_view key, const T& record) {
    Preferences::Set(key, Json::Write(record));
    Preferences::Save();
}

std::string FormatTime(const DateTime& time);         // "2026.03.05. 18:30:00"
std::optional<DateTime> ParseTime(std::string text);  // of no known zone

}  // namespace Stored
