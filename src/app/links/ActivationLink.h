#pragma once

#include <map>
#include <optional>
#include <string>

// What a link from a school's platform or the web library asks for: lirrareading://book/12?ssoId=…
struct ActivationLink {
    using Pairs = std::map<std::string, std::string, std::less<>>;

    struct SSOData {
        enum class Type { serverToken, clientToken, clientCode, zovevovToken };
        Type type = Type::serverToken;
        std::string sentData;  // the token or code
        std::string ssoid;     // whose it is
    };

    std::optional<std::string> bookId;
    std::optional<std::string> returnUrl;  // its own "?" is still escaped
    std::optional<SSOData> ssoData;
    std::string webLibraryToken;
    std::string webLibraryUser;
    std::string studentCode;

    // Whatever begins with a scheme, also without slashes: any page can offer it, and it may hold a secret.
    static bool IsLink(std::string_view text);

    // Takes any text; nothing for what is no link of ours.
    static std::optional<ActivationLink> Read(std::string link);
    static ActivationLink FromQuery(const Pairs& query);

    static Pairs ParseQueryString(std::string_view address);  // values are not unescaped
    static std::optional<SSOData> GetSSOData(const Pairs& query);
    static std::string DecryptAESString(std::string_view hex);  // "" for what we didn't encrypt

    static std::string ForLog(std::string_view link);  // without the query, which holds the secrets
};
