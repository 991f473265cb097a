#pragma once

#include <string>
#include <vector>

#include "base/Fields.h"

// Test servers for single sign-on, for all platforms or for one.
struct SSOLoginConfig {
    struct Override {
        std::string ssoid;
        std::string testServerURL;

        void Describe(Fields& f) { f("ssoid", ssoid)("testServerURL", testServerURL); }
    };

    bool useTestServer = false;
    std::string testServerURL;
    std::vector<Override> overrides;

    void Describe(Fields& f) {
        f("useTestServer", useTestServer)("testServerURL", testServerURL)("overrides", overrides);
    }

    static SSOLoginConfig& Get();  // from assets/settings/sso.xml

    // The server to be called instead of the present environment's, or "".
    std::string GetOverrideUrl(const std::string& ssoId, const std::string& serverOverride) const;
};
