#pragma once

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "base/XmlRecords.h"

// The record in assets/settings/NAME.xml, whose root has that name too. With its initial values when it can't
// be read.
template <class Settings>
Settings ReadSettings(const std::string& name) {
    const std::string path = Folders::FindAsset("settings/" + name + ".xml");
    try {
        return XmlRecords::Read<Settings>(Files::Read(path).value_or(""), name);
    } catch (const FormatError& error) {
        LogError(path + ": " + error.what());
        return {};
    }
}
