#include "api/Profile.h"
#include "api/Routes.h"

namespace {

constexpr const char* appLink = "lirrareading://";

// Whom a provider's token or code stands for.
int FindGuest(Store& store, const std::string& provider, const char* kind, const std::string& secret) {
    for (const auto& [id, user] : store.Users().items()) {
        const Json signOn = user.value("signOn", Json::object());
        if (signOn.value("ssoId", "") == provider && !secret.empty() && signOn.value(kind, "") == secret) {
            return user["id"];
        }
    }
    return 0;
}

// Sends the app's own link back, with a token that signs in.
Answer Lead(Store& store, const Call& call) {
    const std::string& provider = call.names.at("provider");
    const bool hasCode = call.query.contains("code");
    const std::string key = hasCode ? "code" : "token";
    if (!call.query.contains(key)) throw Refusal(400, "the query lacks code or token");
    const int user = FindGuest(store, provider, hasCode ? "clientCode" : "clientToken", call.query.at(key));
    if (user == 0) return Redirect(std::string(appLink) + "?exceptionMessage=unknown_user");
    std::string link = appLink;
    link += "?ssoId=" + provider + "&token=" + store.User(user)["signOn"]["serverToken"].get<std::string>();
    if (call.names.contains("book")) link += "&book=" + call.names.at("book");
    return Redirect(link);
}

Answer WithToken(Store& store, const Json& body) {
    const int user = FindGuest(store, body["sso_id"], "serverToken", body["token"]);
    if (user == 0) throw Refusal(401, "nobody has this token");
    return SignIn(store, user);
}

// Apple's page leads the browser here; the app asks for the same state until then.
Answer TakeApple(Store& store, const Call& call) {
    store.Common("appleStates").push_back(call.query.at("state"));
    store.Save();
    return Redirect("/pages/signed-in");
}

Answer WithApple(Store& store, const Json& body) {
    Json& states = store.Common("appleStates");
    for (std::size_t i = 0; i < states.size(); ++i) {
        if (states[i] != body["state"]) continue;
        states.erase(i);
        return SignIn(store, store.FindUser("username", store.Common("appleUser")));
    }
    throw Refusal(404, "not signed in at Apple yet");
}

}  // namespace

void AddSingleSignOn(Router& router, Store& store) {
    const auto lead = [&store](const Call& call) { return Lead(store, call); };
    router.Add("GET oauth/sso/app/login/{provider} code? token? returnUrl?", Caller::anybody, lead);
    router.Add("GET oauth/sso/book/{book}/login/{provider} code? token? returnUrl?", Caller::anybody, lead);
    router.Add(
        "POST oauth/token/sso", Caller::app,
        [&store](const Call& call) { return WithToken(store, call.body); }, "TokenSignIn");
    router.Add("GET oauth/apple/redirect state code?", Caller::anybody,
               [&store](const Call& call) { return TakeApple(store, call); });
    router.Add(
        "POST oauth/apple/standalone", Caller::app,
        [&store](const Call& call) { return WithApple(store, call.body); }, "AppleSignIn");
}
