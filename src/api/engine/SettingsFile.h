#pragma once

#include "base/Folders.h"
#include "base/Logging.h"
#include "base/XmlRecords.h"

// The environment variable that says what "{service}" stands for in the settings: "http://127.0.0.1:8417/".
constexpr const char* serviceVariable = "READER_SERVICE";

// The text of a settings file, with the address of the service filled in.
std::string ReadSettingsText(const std::string& path);

// The record in assets/settings/NAME.xml, whose root has that name too. With its initial values when it can't
// be read.
template <class Settings>
Settings ReadSettings(const std::string& name) {
    const std::string path = Folders::FindAsset("settings/" + name + ".xml");
    try {
        return XmlRecords::Read<Settings>(ReadSettingsText(path), name);
    } catch (const FormatError& error) {
        LogError(path + ": " + error.what());
        return {};
    }
}
