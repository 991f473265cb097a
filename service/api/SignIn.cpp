#include "api/Profile.h"
#include "api/Routes.h"
#include "store/Secrets.h"
#include "store/Time.h"

namespace {

Answer WithPassword(Store& store, const Json& body) {
    const int user = store.FindUser("username", body["username"]);
    if (user == 0 || !body["password"].is_string() ||
        !Secrets::Opens(body["password"].get<std::string>(), store.User(user).value("password", ""))) {
        throw Refusal(401, "wrong user name or password");
    }
    return SignIn(store, user);
}

Answer WithRefreshToken(Store& store, const Json& body) {
    const std::string fingerprint = Secrets::Fingerprint(body["refresh_token"].get<std::string>());
    for (const Json& token : store.Common("tokens")) {
        if (token["refresh"] == fingerprint && token["until"] > Time::Now())
            return SignIn(store, token["user"]);
    }
    throw Refusal(401, "the token isn't known or has run out");
}

Answer WithAccessCode(Store& store, const Json& body) {
    const int user = store.FindUser("accessCode", body["accessCode"]);
    if (user == 0) throw Refusal(401, "nobody has this access code");
    return SignIn(store, user);
}

}  // namespace

void AddSignIn(Router& router, Store& store) {
    const auto add = [&](const std::string& route, auto signIn, const std::string& shape) {
        router.Add(
            route, Caller::app, [&store, signIn](const Call& call) { return signIn(store, call.body); },
            shape);
    };
    add("POST oauth/token/password", WithPassword, "PasswordSignIn");
    add("POST oauth/token/accessCode", WithAccessCode, "AccessCodeSignIn");
    add("PUT oauth/token", WithRefreshToken, "TokenRefresh");
}
