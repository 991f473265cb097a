/*
 * Serves a small scoring API for reading levels. A client first trades its id and secret for a
 * token, and the two scoring routes call CheckToken before they score. Both scores rest on
 * FromForm, and WithPrior then blends that result with an earlier one. Tokens live in the store's
 * "scoringTokens", as fingerprints with the time at which they end.
 */
#include <cmath>

#include "api/Routes.h"
#include "store/Secrets.h"
#include "store/Time.h"

namespace {

// The ability of a child who gets half of a form's items right.
const std::map<std::string, int> formMiddles{{"L2774", 200}, {"L2777", 450}, {"L2780", 700}, {"L2801", 950}};
constexpr int itemsInForm = 10;
constexpr int pointsPerItem = 50;
constexpr double formUncertainty = 100;
constexpr double uncertaintyPerDay = 1;  // by which an earlier result fades
constexpr int tokenSeconds = 3600;

struct Estimate {
    double ability;
    double uncertainty;
};

Estimate FromForm(const Json& body) {
    // The lookup comes first, but its result is read only after the check against end(). With form
    // L2777 and 7 right, the ability is 450 + (7 - 5) * 50 = 550, so a form reaches 250 points to
    // either side of its middle.
    const auto middle = formMiddles.find(body["formId"]);
    const int correct = body["numberCorrect"];
    if (body["framework"] != "lexile") throw Refusal(422, "no such framework");
    if (middle == formMiddles.end()) throw Refusal(422, "no such form");
    if (correct < 0 || correct > itemsInForm) throw Refusal(422, "numberCorrect must be 0 to 10");
    return {middle->second + (correct - itemsInForm / 2.0) * pointsPerItem, formUncertainty};
}

// Each weighs by its certainty.
Estimate WithPrior(const Json& body) {
    const Estimate form = FromForm(body);
    // A negative number of days counts as 0, so a wrong clock can't make the prior more certain
    // than it was.
    const double faded = body["priorUncertainty"].get<double>() +
                         std::max(body["elapsedDays"].get<double>(), 0.0) * uncertaintyPerDay;
    // The floor of 1 keeps a prior with no uncertainty from dividing by zero. A prior of 500 with
    // uncertainty 50, 50 days old, fades to 100 and weighs as much as the form, so a form result
    // of 550 gives 525 with an uncertainty of about 71.
    const double priorWeight = 1 / std::max(faded * faded, 1.0);
    const double formWeight = 1 / (form.uncertainty * form.uncertainty);
    const double weight = priorWeight + formWeight;
    return {(body["priorAbility"].get<double>() * priorWeight + form.ability * formWeight) / weight,
            std::sqrt(1 / weight)};
}

Answer IssueToken(Store& store, const Call& call, const Json& client) {
    if (client["id"] != call.query.at("clientID") || client["secret"] != call.query.at("clientSecret")) {
        const Json error{{"message", "not the app's client credentials"},
                         {"exceptionType", "Unauthorized"},
                         {"additionalInfo", ""}};
        return {.status = 401, .body = error.dump()};
    }
    const std::string token = Secrets::NewToken();
    // The key covers the word "Bearer " too, so CheckToken can take the fingerprint of the whole
    // header without parsing it. The value is in milliseconds.
    store.Common("scoringTokens")[Secrets::Fingerprint("Bearer " + token)] =
        Time::Now() + tokenSeconds * 1000;
    return Plain({{"accessToken", token}, {"expiresIn", tokenSeconds}});
}

void CheckToken(Store& store, const Call& call) {
    const auto header = call.headers.find("authorization");
    const Json& tokens = store.Common("scoringTokens");
    const auto until = tokens.find(header == call.headers.end() ? "" : Secrets::Fingerprint(header->second));
    if (until == tokens.end() || until->get<std::int64_t>() < Time::Now())
        throw Refusal(401, "the token isn't known or has run out");
}

}  // namespace

void AddLevelScoring(Router& router, Store& store, const Json& client) {
    // The handlers keep references to the store and the client's credentials, so both must outlive
    // the router.
    router.Add(
        "POST levels/authToken clientID clientSecret", Caller::anybody,
        [&](const Call& call) { return IssueToken(store, call, client); }, "fields");
    const auto add = [&](const std::string& kind, Estimate (*score)(const Json&), const std::string& shape) {
        // The function pointer is captured by value because the parameter is gone once this call
        // returns, while the handler stays in the router.
        const auto answer = [&store, score](const Call& call) {
            CheckToken(store, call);
            const Estimate estimate = score(call.body);
            return Plain({{"ability", std::lround(estimate.ability)},
                          {"uncertainty", std::lround(estimate.uncertainty)},
                          {"framework", "lexile"},
                          {"apiVersion", "stand-in"}});
        };
        router.Add("POST levels/api/score/form/id/" + kind, Caller::anybody, answer, shape);
    };
    add("standard", FromForm, "FormResult");
    add("bayes", WithPrior, "FormResultWithPrior");
}
