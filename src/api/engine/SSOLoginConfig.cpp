/*
 * Picks the test server for a single sign-on platform, from settings that are read at the first
 * call and kept for the whole run.
 */
#include "api/engine/SSOLoginConfig.h"

#include "api/engine/SettingsFile.h"

SSOLoginConfig& SSOLoginConfig::Get() {
    static auto config = ReadSettings<SSOLoginConfig>("sso");
    return config;
}

std::string SSOLoginConfig::GetOverrideUrl(const std::string& ssoId,
                                           const std::string& serverOverride) const {
    if (!serverOverride.empty()) return serverOverride;
    if (!useTestServer) return "";
    for (const Override& one : overrides) {
        // The first entry with this id decides, even when it names no server.
        if (one.ssoid == ssoId) return one.testServerURL.empty() ? testServerURL : one.testServerURL;
    }
    return testServerURL;
}
