/*
 * Gathers the variants of one settings file, fills in the service's address and hands over the
 * texts in a fixed order, so that a later file can override an earlier one.
 */
#include "api/engine/SettingsFile.h"

#include <cstdlib>

#include "base/Files.h"
#include "base/Logging.h"
#include "base/Replace.h"

namespace {

std::string GetServiceAddress() {
    const char* given = std::getenv(serviceVariable);
    // A variable that is set but empty counts as not set.
    const std::string address = given && *given ? given : standInAddress;
    // The closing slash lets settings append a path directly.
    return address.ends_with('/') ? address : address + "/";
}

// 0 for an address without one.
int GetPort(const std::string& address) { return std::atoi(address.c_str() + address.rfind(':') + 1); }

}  // namespace

void ForEachSettingsText(const std::string& name, const std::function<void(const std::string&)>& read) {
    std::vector<std::string> paths{Folders::FindAsset("settings/" + name + ".xml")};
    for (const std::string& folder : Folders::GetConfiguration()) {
        const std::string path = folder + "/" + name + ".xml";
        if (Files::Exists(path)) paths.push_back(path);
    }
    const std::string address = GetServiceAddress();
    for (const std::string& path : paths) {
        std::string text = Files::Read(path).value_or("");
        text = ReplaceAll(text, "{service}", address);
        text = ReplaceAll(text, "{servicePort}", std::to_string(GetPort(address)));
        // One faulty file doesn't keep the later ones from being read.
        try {
            read(text);
        } catch (const FormatError& error) {
            LogError(path + ": " + error.what());
        }
    }
}
