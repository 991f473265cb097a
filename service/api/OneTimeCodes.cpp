/*
 * Handles sign-in, a change of mobile number and registration by one-time code. A registration
 * takes three steps: Register keeps the future user aside, Confirm checks the code and hands out a
 * pass, and Finish trades that pass for a real user and signs in. The steps are tied together by a
 * mobile token, of which the store holds only the fingerprint as the key in "registrations".
 */
#include "api/Profile.h"
#include "api/Routes.h"
#include "store/Secrets.h"
#include "store/Time.h"

namespace {

// In milliseconds, as Time::Now() counts: 600,000, or ten minutes.
constexpr std::int64_t codeLife = 10 * 60 * 1000;

// No message is sent: the code is always that of the demo.
Json SentCode(Store& store) {
    return {{"code", store.Common("oneTimeCode")}, {"codeExpiration", Time::ToText(Time::Now() + codeLife)}};
}

void CheckCode(Store& store, const Json& body) {
    // The stored code must be a number, because it is compared by its text: 1234 matches "1234" in
    // the request. A stored string would keep its quotation marks in dump() and never match.
    if (body["code"] != store.Common("oneTimeCode").dump()) throw Refusal(422, "wrong code");
}

Json& Registration(Store& store, const Json& body) {
    Json& registrations = store.Common("registrations");
    const auto found = registrations.find(Secrets::Fingerprint(body["mobileToken"].get<std::string>()));
    if (found == registrations.end()) throw Refusal(404, "no such registration");
    // The reference leads into the store and is valid only until the registration is erased.
    return *found;
}

Answer Register(Store& store, const Json& body) {
    Json user{{"type", AdultKind(body)}};
    ChangeProfile(store, user, body);
    if (body.contains("password")) user["password"] = Secrets::Seal(body["password"].get<std::string>());
    const std::string token = Secrets::NewToken();
    // The user waits here and isn't among the store's users until Finish, so one who gives up
    // halfway leaves no account. The token itself goes only to the client.
    store.Common("registrations")[Secrets::Fingerprint(token)] = {{"user", user}};
    Json answer = SentCode(store);
    answer["mobileToken"] = token;
    answer["regExpiration"] = answer["codeExpiration"];
    return Result(answer);
}

Answer Confirm(Store& store, const Json& body) {
    // Looked up before the code is checked, so an unknown token gives 404 even with a wrong code.
    Json& registration = Registration(store, body);
    CheckCode(store, body);
    // Confirming again makes a new pass, and the earlier one no longer works.
    registration["pass"] = store.NewId();
    return Result({{"mobileTokenPass", registration["pass"]}});
}

Answer Finish(Store& store, const Json& body) {
    Json& registration = Registration(store, body);
    // The missing pass is tested first, so Finish can't be reached without Confirm. The pass is a
    // number in the store and text in the request, hence dump().
    if (!registration.contains("pass") || body["mobileTokenPass"] != registration["pass"].dump()) {
        throw Refusal(401, "the registration isn't confirmed");
    }
    // The user must be added before the registration is erased, since the reference points into
    // it. Once erased, the token can't create a second user.
    const int user = store.AddUser(registration["user"]);
    store.Common("registrations").erase(Secrets::Fingerprint(body["mobileToken"].get<std::string>()));
    return SignIn(store, user);
}

int FindNumber(Store& store, const Json& body) {
    const int user = store.FindUser("mobileNumber", body["mobileNumber"]);
    // FindUser gives 0 when nobody matches, so 0 can't be the id of a user.
    if (user == 0) throw Refusal(404, "nobody has this number");
    return user;
}

}  // namespace

void AddOneTimeCodes(Router& router, Store& store) {
    const auto add = [&](const std::string& route, Caller caller, const std::string& shape, auto answer) {
        // The handler copies the given answer function, which ends with this call, but refers to
        // the store, which must outlive the router.
        router.Add(
            route, caller, [&store, answer](const Call& call) { return answer(store, call); }, shape);
    };
    add("POST oauth/OTPLoginSendCode", Caller::anybody, "MobileNumber", [](Store& store, const Call& call) {
        // Called only for its refusal: an unknown number gets a 404 and no code.
        FindNumber(store, call.body);
        return Result(SentCode(store));
    });
    add("POST oauth/OTPLoginValidateCode", Caller::app, "MobileCodeSignIn",
        [](Store& store, const Call& call) {
            // The code comes first, so a wrong one gives 422 whether or not the number is known.
            CheckCode(store, call.body);
            return SignIn(store, FindNumber(store, call.body));
        });

    add("POST oauth/OTPModSendCode", Caller::account, "MobileNumber", [](Store& store, const Call& call) {
        CheckIsFree(store, call.body, call.account);
        return Result(SentCode(store));
    });
    add("POST oauth/OTPModValidateCode", Caller::account, "MobileNumberCode",
        [](Store& store, const Call& call) {
            CheckCode(store, call.body);
            // Checked again although the first step did so, because someone else may have taken
            // the number between the two requests. The number changes only after both checks.
            CheckIsFree(store, call.body, call.account);
            store.User(call.account)["mobileNumber"] = call.body["mobileNumber"];
            return Result(nullptr);
        });

    add("POST mobile/users/OTPRegMe", Caller::anybody, "NewAdult",
        [](Store& store, const Call& call) { return Register(store, call.body); });
    add("POST mobile/users/OTPRegResend", Caller::anybody, "MobileToken", [](Store& store, const Call& call) {
        // Only makes sure that the registration exists. The kept user and any pass stay as they
        // are.
        Registration(store, call.body);
        return Result(SentCode(store));
    });
    add("POST mobile/users/OTPRegValidate", Caller::anybody, "MobileTokenCode",
        [](Store& store, const Call& call) { return Confirm(store, call.body); });
    add("POST mobile/users/OTPRegCancel", Caller::anybody, "MobileToken", [](Store& store, const Call& call) {
        // Erasing an unknown key would do nothing and look like success, so this lookup gives the
        // 404.
        Registration(store, call.body);
        store.Common("registrations")
            .erase(Secrets::Fingerprint(call.body["mobileToken"].get<std::string>()));
        return Result(nullptr);
    });
    add("POST oauth/OTPLoginMobilePassword", Caller::app, "MobileTokenSignIn",
        [](Store& store, const Call& call) { return Finish(store, call.body); });
}
