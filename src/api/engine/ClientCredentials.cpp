/*
 * Builds the JSON bodies for sign-ins and token refreshes by joining the client's id and secret
 * with the members that belong to the call.
 */
#include "api/engine/ClientCredentials.h"

#include "api/engine/ServiceSettings.h"
#include "base/Json.h"

namespace {

struct Credentials {
    int id = 2;
    std::string secret = ServiceSettings::Get().clientSecret;
    void Describe(Fields& f) { f("client_id", id)("client_secret", secret); }
};

struct TokenRefresh {
    Model::Text token;
    void Describe(Fields& f) { f("refresh_token", token); }
};

}  // namespace

std::string ClientCredentials::Get() { return Json::Write(Credentials()); }

std::string ClientCredentials::AddTo(const std::string& signIn) {
    OrderedMap<std::string, JsonText> members;
    for (auto& [name, value] : Json::Read<OrderedMap<std::string, JsonText>>(signIn)) {
        // Values are carried over as JSON text without being interpreted; just the one name
        // changes, so {"userName":"ann"} becomes {"username":"ann"}.
        members[name == "userName" ? "username" : name] = value;
    }
    return Json::Join(Get(), Json::Write(members));
}

std::string ClientCredentials::MakeTokenRefresh(const Model::Text& refreshToken) {
    return Json::Join(Get(), Json::Write(TokenRefresh{refreshToken}));
}
