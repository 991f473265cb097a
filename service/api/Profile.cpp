/*
 * Shows a stored user to clients, takes over their changes to it and signs users in. SignIn has
 * IssueTokens make a pair of tokens, then answers with them and with the profile from ProfileOf.
 * ChangeProfile runs CheckIsFree before it writes anything, so a refused name or number leaves the
 * record as it was.
 */
#include "api/Profile.h"

#include <set>

#include "api/Statistics.h"
#include "store/Secrets.h"
#include "store/Time.h"

namespace {

// Sixty days in milliseconds, as it is added to Time::Now(); SignIn divides by 1000 and tells the
// client 5184000 seconds.
constexpr std::int64_t tokenLife = 60LL * 24 * 60 * 60 * 1000;

// ProfileOf copies every member that isn't listed here, so a new member that clients mustn't see
// has to be added.
const std::set<std::string> hidden{"password", "accessCode", "parent", "teacher", "signOn"};

// The server's own: ids, kinds and what it works out.
const std::set<std::string> changeable{"username",
                                       "mobileNumber",
                                       "name",
                                       "age",
                                       "birthyear",
                                       "interestedTopics",
                                       "isFirstLogin",
                                       "weeklyReport",
                                       "ability",
                                       "uncertaintity",
                                       "lexileTestDate",
                                       "isVoiceRecordingEnabled",
                                       "schoolName",
                                       "privacyPolicyAccepted",
                                       "consentNewsletter"};

}  // namespace

Json ProfileOf(Store& store, const Json& user) {
    Json profile;
    for (const auto& [name, value] : user.items()) {
        if (!hidden.contains(name)) profile[name] = value;
    }
    if (user["type"] == "child") profile["statistics"] = Statistics::Of(store, user["id"]);
    return profile;
}

void ChangeProfile(Store& store, Json& user, const Json& changes) {
    CheckIsFree(store, changes, user.value("id", 0));
    for (const auto& [name, value] : changes.items()) {
        // Other names are dropped without a refusal. A null is skipped too, so it can't clear a
        // member.
        if (changeable.contains(name) && !value.is_null()) user[name] = value;
    }
    if (changes.contains("avatar") && !changes["avatar"].is_null()) user["avatar"] = changes["avatar"];
}

std::string AdultKind(const Json& user) {
    std::string kind = user.value("type", "");
    // Lowered before the comparison, so "Parent" passes as "parent"; a missing type is "" and is
    // refused.
    for (char& letter : kind) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    if (kind != "adult" && kind != "parent" && kind != "teacher") throw Refusal(422, "not a kind of adult");
    return kind;
}

void CheckIsFree(Store& store, const Json& changes, int user) {
    for (const auto& [member, refusal] : {std::pair{"username", "this email or user name is taken"},
                                          {"mobileNumber", "this number is taken"}}) {
        // Owner 0 means that nobody has it. Users may send their own name again, while the default
        // user 0 clashes with any owner.
        const int owner = changes.contains(member) ? store.FindUser(member, changes[member]) : 0;
        if (owner != 0 && owner != user) throw Refusal(409, refusal);
    }
}

Tokens IssueTokens(Store& store, int user) {
    const Tokens tokens{.access = Secrets::NewToken(), .refresh = Secrets::NewToken()};
    // The store gets fingerprints; the tokens themselves go back to the caller.
    store.Common("tokens").push_back({{"access", Secrets::Fingerprint(tokens.access)},
                                      {"refresh", Secrets::Fingerprint(tokens.refresh)},
                                      {"user", user},
                                      {"until", Time::Now() + tokenLife}});
    return tokens;
}

Answer SignIn(Store& store, int user) {
    const Tokens tokens = IssueTokens(store, user);
    return Plain({{"token_type", "Bearer"},
                  {"expires_in", tokenLife / 1000},
                  {"access_token", tokens.access},
                  {"refresh_token", tokens.refresh},
                  {"user", ProfileOf(store, store.User(user))}});
}
