/*
 * Answers the calls that register, read, change and remove accounts, both those of adults and
 * those of the children under them. AddAccounts ties each route to a function here, together with
 * who may call it and, for many, the name of the body's shape. The functions work on the user's
 * JSON in the store by reference, so a change counts at once, and mostly answer with the profile
 * made anew from it. What can't be done is thrown as a Refusal with its HTTP status.
 */
#include <sstream>

#include "api/Profile.h"
#include "api/Routes.h"
#include "store/Secrets.h"
#include "store/Time.h"

namespace {

constexpr int firstGoal = 600;  // seconds a day
constexpr std::int64_t recoveryPause = 60 * Time::second;

// A missing or null member leaves the password as it is. What is stored is the sealed form, which
// SaveAccount later checks with Secrets::Opens.
void SetPassword(Json& user, const Json& body, const char* member) {
    if (body.contains(member) && !body[member].is_null()) {
        user["password"] = Secrets::Seal(body[member].get<std::string>());
    }
}

// An account has one avatar of the catalogue, named by its id when a profile is saved.
void SetAvatar(Json& user, const Json& body) {
    // This only compares and stores nothing. It looks at the avatar as ChangeProfile left it, so
    // it has to come after that call.
    if (!body.contains("avatarId")) return;
    if (!user.contains("avatar") || user["avatar"]["id"] != body["avatarId"]) {
        throw Refusal(422, "avatarId isn't the id of the avatar");
    }
}

// The app sends an avatar's id alone, and draws profile cards from the pictures in the answer.
void CompleteAvatar(Json& child, const Json& body, const Library& library) {
    // The id in the body is a text: 12 in the catalogue dumps as "12" and matches that, while the
    // bare number wouldn't. Without a match the child keeps the avatar it has.
    for (const Json& avatar : library.Get("avatars")) {
        if (body.value("avatarId", Json()) == avatar["id"].dump()) child["avatar"] = avatar;
    }
}

// A new result of the reading-level test moves the child to the level that the app shows for it.
void FollowAbility(Json& child, const Json& body, const Library& library) {
    const Json ability = body.value("ability", Json());
    // An ability that is missing or the same as before changes nothing, so a level chosen through
    // SetLevel lasts until a new result arrives.
    if (ability.is_null() || ability == child.value("ability", Json())) return;
    std::size_t level = 0;
    // The level is the number of steps that lie below the ability. With steps "200,400" an ability
    // of 300 passes the first and stops at the second, which gives level 1; exactly 200 gives 0.
    // An ability above all steps gives their count, so there must be one more level than there are
    // steps.
    std::istringstream steps(library.GetSetting("lexile_score_steps"));
    for (std::string step; std::getline(steps, step, ',') && ability > std::stoi(step);) ++level;
    child["level"] = library.GetLevels().at(level);
}

// No mail is sent. The app has its own words for 405 and 429, and takes 404 for a lost connection.
Answer RecoverPassword(Store& store, const Call& call) {
    const int user = store.FindUser("username", call.body["email"]);
    if (user == 0) throw Refusal(405, "nobody has this email");
    // A reference into the store, so the assignment below is what remembers the time. A refused
    // call doesn't reach it and doesn't make the wait longer.
    Json& last = store.Of(user, "lastRecovery");
    if (last.is_number() && Time::Now() - last.get<std::int64_t>() < recoveryPause)
        throw Refusal(429, "asked a moment ago");
    last = Time::Now();
    return Result(nullptr);
}

// The user is built outside the store and enters it with AddUser, so a refusal on the way leaves
// no half-made account. The token in the answer spares the app a separate login.
Answer RegisterAdult(Store& store, const Json& body) {
    Json user{{"type", AdultKind(body)}};
    ChangeProfile(store, user, body);
    SetPassword(user, body, "password");
    const int id = store.AddUser(user);
    Json answer = ProfileOf(store, store.User(id));
    answer["accessToken"] = IssueTokens(store, id).access;
    return Result(answer);
}

// The caller becomes the child's parent, which is why a child's account is turned away first.
Answer RegisterChild(Store& store, const Call& call) {
    if (store.User(call.account)["type"] == "child") throw Refusal(403, "only adults register children");
    if (call.body["password"] != call.body["passwordConfirmation"])
        throw Refusal(422, "the passwords differ");
    Json child{{"type", "child"}, {"parent", call.account}, {"readTimeGoal", firstGoal}};
    ChangeProfile(store, child, call.body);
    SetPassword(child, call.body, "password");
    return Result(ProfileOf(store, store.User(store.AddUser(child))));
}

// The order matters: FollowAbility compares with the ability stored so far and so runs before
// ChangeProfile, and SetAvatar checks the id before CompleteAvatar puts the whole catalogue entry
// in its place.
Answer SaveChild(Store& store, const Library& library, const Call& call) {
    Json& child = store.User(call.Number("child"));
    // Two missing passwords count as equal, so a profile can be saved without them. One without
    // the other is refused.
    if (call.body.value("password", Json()) != call.body.value("passwordConfirmation", Json())) {
        throw Refusal(422, "the passwords differ");
    }
    CheckIsFree(store, call.body, child["id"]);
    FollowAbility(child, call.body, library);
    ChangeProfile(store, child, call.body);
    SetAvatar(child, call.body);
    CompleteAvatar(child, call.body, library);
    SetPassword(child, call.body, "password");
    return Result(ProfileOf(store, child));
}

// A first password needs none before it.
Answer SaveAccount(Store& store, const Call& call) {
    Json& user = store.User(call.account);
    const Json& body = call.body;
    // Checked before anything is changed, so a wrong password leaves the whole profile as it was.
    // A body without newPassword skips this.
    if (body.contains("newPassword") && user.contains("password") &&
        (!body.contains("originalPassword") || !body["originalPassword"].is_string() ||
         !Secrets::Opens(body["originalPassword"].get<std::string>(), user["password"].get<std::string>()))) {
        throw Refusal(400, "wrong password");
    }
    ChangeProfile(store, user, body);
    SetAvatar(user, body);
    SetPassword(user, body, "newPassword");
    return Result(ProfileOf(store, user));
}

Answer ListChildren(Store& store, int account) {
    Json children = Json::array();
    for (const Json& child : store.ChildrenOf(account)) children.push_back(ProfileOf(store, child));
    return Result(children);
}

Answer Remove(Store& store, int user) {
    store.RemoveUser(user);
    return Result(nullptr);
}

// The body names a level by its title, but the whole entry is stored, just as FollowAbility does
// it.
Answer SetLevel(Store& store, const Call& call, const Json& levels) {
    for (const Json& level : levels) {
        if (level["title"] != call.body["level"]) continue;
        store.User(call.Number("child"))["level"] = level;
        return Result(nullptr);
    }
    throw Refusal(422, "no such level");
}

}  // namespace

void AddAccounts(Router& router, Store& store, const Library& library) {
    // For functions that need just the store and the call. The function is copied into the
    // handler, but the store is held by reference and must outlive the router.
    const auto add = [&](const std::string& route, Caller caller, auto answer,
                         const std::string& shape = "") {
        router.Add(
            route, caller, [&store, answer](const Call& call) { return answer(store, call); }, shape);
    };
    add("GET mobile/users/me", Caller::account,
        [](Store& store, const Call& call) { return Result(ProfileOf(store, store.User(call.account))); });
    add("PUT mobile/users/me", Caller::account, SaveAccount, "ChangedAccount");
    add(
        "DELETE mobile/users/me", Caller::account,
        [](Store& store, const Call& call) { return Remove(store, call.account); }, "Nothing");
    add(
        "POST mobile/users/me", Caller::anybody,
        [](Store& store, const Call& call) { return RegisterAdult(store, call.body); }, "NewAdult");
    add("POST mobile/password_recovery", Caller::anybody, RecoverPassword, "Email");

    add("GET mobile/children", Caller::account,
        [](Store& store, const Call& call) { return ListChildren(store, call.account); });
    add("POST mobile/children", Caller::account, RegisterChild, "NewChild");
    // This route and the one for levels need the library as well, so they go to the router
    // directly.
    router.Add(
        "PUT mobile/child/{child}", Caller::carer,
        [&](const Call& call) { return SaveChild(store, library, call); }, "ChangedChild");
    add("DELETE mobile/child/{child}", Caller::carer,
        [](Store& store, const Call& call) { return Remove(store, call.Number("child")); });
    router.Add(
        "PUT mobile/child/{child}/level", Caller::carer,
        [&](const Call& call) { return SetLevel(store, call, library.GetLevels()); }, "Level");
}
