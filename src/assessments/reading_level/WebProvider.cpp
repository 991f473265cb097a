/*
 * Gets a score for a test in two requests, the second sent from the answer to the first. Score
 * packs the data, POSTAuthToken asks for a token and PostScore sends the data with it. Failures
 * aren't thrown to the caller: they shrink to an empty record, and the callback then gets none.
 * The token is the state that calls share, and an earlier one serves when a new request for it
 * fails.
 */
#include "assessments/reading_level/WebProvider.h"

#include "api/engine/ServiceSettings.h"
#include "base/FormatError.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "net/HttpAddress.h"
#include "net/HttpClient.h"

namespace {

// An empty token stands for a failed request, since Read gives a default record then.
struct AuthToken {
    std::string accessToken;

    void Describe(Fields& f) { f("accessToken", accessToken); }
};

// An answer without an ability is no score of 0.
struct ScoreAnswer {
    std::optional<int> ability;
    int uncertainty = 0;

    void Describe(Fields& f) { f("ability", ability)("uncertainty", uncertainty); }
};

// The three optional fields are set together or not at all. Unset ones are left out of the JSON,
// not written as null.
struct PostData {
    std::string formId;
    std::string framework = "lexile";
    int numberCorrect = 0;
    std::optional<int> priorAbility;
    std::optional<int> priorUncertainty;
    std::optional<int> elapsedDays;

    void Describe(Fields& f) {
        f("formId", formId)("framework", framework)("numberCorrect", numberCorrect);
        f("priorAbility", priorAbility)("priorUncertainty", priorUncertainty)("elapsedDays", elapsedDays);
    }
};

// Shared by both requests. The path is put right behind the address from the settings, so that
// address has to end with its own slash.
HttpRequest MakePost(const std::string& path, const std::string& contentType, std::string body) {
    HttpRequest request;
    request.method = HttpRequest::Method::Post;
    request.address = ServiceSettings::Get().levelScoringAddress + path;
    request.headers.emplace_back("Content-Type", contentType);
    request.body = std::move(body);
    request.timeLimit = 20;
    request.sizeLimit = 1 << 20;
    request.isPrivate = true;
    return request;
}

// An empty record, and a line in the log, for any answer that is of no use.
template <class T>
T Read(const HttpAnswer& answer) {
    // A failed request and an answer that isn't the expected JSON end the same way, so callers
    // test the record for a missing value and need no handler of their own.
    try {
        if (answer.IsSuccess()) return Json::Read<T>(answer.body);
        LogWarning("Level scoring: " + answer.GetFailure());
    } catch (const FormatError& error) {
        LogWarning(std::string("Level scoring: ") + error.what());
    }
    return {};
}

}  // namespace

void WebProvider::Score(const std::string& formId, int numberCorrect, std::optional<Prior> prior,
                        Scored scored) {
    PostData data;
    data.formId = formId;
    data.numberCorrect = numberCorrect;
    if (prior) {
        data.priorAbility = prior->ability;
        data.priorUncertainty = prior->uncertainty;
        data.elapsedDays = prior->elapsedDays;
    }
    LogInfo("formId: " + formId + ", numberCorrect: " + std::to_string(numberCorrect));
    // The lambda holds copies of the data, the prior and the callback, as it runs after this
    // method has returned.
    POSTAuthToken([=, this] {
        // The kind must fit the data: "bayes" goes with the prior fields, "standard" without them.
        PostScore(prior ? "bayes" : "standard", Json::Write(data, {.hasNulls = false}), scored);
    });
}

void WebProvider::POSTAuthToken(std::function<void()> authenticated) {
    const ServiceSettings& settings = ServiceSettings::Get();
    // Escaped, because a "&" or "=" inside a value would otherwise split the form in the wrong
    // place.
    const std::string form = "clientID=" + HttpAddress::Escape(settings.levelScoringClientId) +
                             "&clientSecret=" + HttpAddress::Escape(settings.levelScoringClientSecret);
    HttpClient::Send(*this, MakePost("authToken", "application/x-www-form-urlencoded", form),
                     [this, authenticated](const HttpAnswer& answer) {
                         if (auto token = Read<AuthToken>(answer).accessToken; !token.empty())
                             mAccessToken = token;
                         // Called after a failure too. PostScore then uses the earlier token or
                         // reports none, so the caller isn't left waiting.
                         authenticated();
                     });
}

void WebProvider::PostScore(const std::string& kind, std::string body, Scored scored) {
    // No token has ever arrived, so the score isn't asked for.
    if (mAccessToken.empty()) return scored({});
    HttpRequest request = MakePost("api/score/form/id/" + kind, "application/json", std::move(body));
    request.headers.emplace_back("Authorization", "Bearer " + mAccessToken);
    HttpClient::Send(*this, std::move(request), [scored](const HttpAnswer& answer) {
        const auto score = Read<ScoreAnswer>(answer);
        if (!score.ability) return scored({});
        LogInfo("Ability: " + std::to_string(*score.ability) +
                "\nUncertainty: " + std::to_string(score.uncertainty));
        scored(StandardScore{*score.ability, score.uncertainty});
    });
}
