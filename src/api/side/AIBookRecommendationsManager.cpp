/*
 * Asks a service for book recommendations and keeps the last answer in memory and in the
 * preferences. GetAIRecommendations sends the call, and Take stores what arrives later; the
 * getters only look at memory and never start a call. Until an answer has been taken they return
 * none.
 */
#include "api/side/AIBookRecommendationsManager.h"

#include "api/engine/ServiceSettings.h"
#include "base/Clock.h"
#include "base/ForeignJson.h"
#include "base/Logging.h"
#include "base/Preferences.h"
#include "net/HttpAddress.h"
#include "net/HttpClient.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(AIBookRecommendationsManager);

Ref<AIBookRecommendationsManager> AIBookRecommendationsManager::Instance;

void AIBookRecommendationsManager::OnStart() {
    // The first component stays in charge; a later one removes its whole object.
    if (Instance) return GetObject().Destroy();
    Instance = this;
}

void AIBookRecommendationsManager::GetAIRecommendations(const std::string& userId) {
    const ServiceSettings& settings = ServiceSettings::Get();
    const std::string address = settings.recommendationAddress +
                                "getBookRecommendationsAI/?userId=" + HttpAddress::Escape(userId) +
                                "&client_secret=" + HttpAddress::Escape(settings.recommendationClientSecret);
    // The id is copied into the callback because the answer comes after this method has returned.
    // A failed call leaves earlier recommendations as they were.
    HttpClient::Send(*this, {.address = address}, [this, userId](const HttpAnswer& answer) {
        if (answer.IsSuccess()) return Take(answer.body, userId);
        LogInfo("Error!\n" + (answer.error.empty() ? std::to_string(answer.status) : answer.error));
    });
}

void AIBookRecommendationsManager::Take(const std::string& answer, const std::string& userId) {
    LogInfo("Received: " + answer);
    // Reading comes first, so if it throws, nothing held or stored has been changed.
    auto recommendations = ForeignJson::Read<AIBookRecommendations>(answer);
    // Date and user are set here, over anything the answer says about them.
    recommendations.dateOfLastSync = Clock::GetNow().ToBritish();
    recommendations.userId = userId;
    // Must come before the move below, which empties the local record.
    Preferences::Set(PREF_AIRECOMMENDATIONS_ID, Json::Write(recommendations));
    mMyRecommendations = std::move(recommendations);
}

std::optional<std::vector<std::string>> AIBookRecommendationsManager::GetMyAIRecommendationsForced() const {
    // None means that there was no answer yet; an answer without books gives an empty list
    // instead.
    if (!mMyRecommendations) return {};
    return mMyRecommendations->recommended_books;
}

std::optional<Records<Model::Book>> AIBookRecommendationsManager::GetMyAIModelBookRecommendationsForced(
    const IDataProviderGet<Model::Book>& books) const {
    if (!mMyRecommendations) return {};
    Records<Model::Book> recommended;
    // Adds one entry for each id, without skipping, so positions match those of the list of ids.
    for (const std::string& id : mMyRecommendations->recommended_books)
        recommended.push_back(books.GetById(id));
    return recommended;
}

void AIBookRecommendationsManager::UserProvider_InnerStateChanged(UsertableInnerState state) {
    if (state == UsertableInnerState::NoInformation || state == UsertableInnerState::NotLoggedIn) {
        DeleteStoredRecommendation();
    }
}

void AIBookRecommendationsManager::DeleteStoredRecommendation() {
    Preferences::Remove(PREF_AIRECOMMENDATIONS_ID);
}
