#pragma once

#include <functional>

#include "base/Folders.h"
#include "base/XmlRecords.h"

// The environment variable that says what "{service}" stands for in the settings: "http://127.0.0.1:8417/".
constexpr const char* serviceVariable = "READER_SERVICE";
// What it stands for without that variable: the stand-in service on this machine.
constexpr const char* standInAddress = "http://127.0.0.1:8417/";

// Hands `read` the text of each file NAME.xml, with the address of the service filled in: that of
// assets/settings, then those of the configuration folders. A `FormatError` is logged with the file's path.
void ForEachSettingsText(const std::string& name, const std::function<void(const std::string&)>& read);

// The record in those files, whose root has that name too. Each changes what it names, or nothing when it has
// a mistake.
template <class Settings>
Settings ReadSettings(const std::string& name) {
    Settings settings{};
    ForEachSettingsText(name, [&](const std::string& text) {
        Settings changed = settings;
        XmlRecords::ReadField(text, name, {}, FieldTypeOf<Settings>(), &changed);
        settings = std::move(changed);
    });
    return settings;
}
