#pragma once

#include "data_model/catalogue/Book.h"
#include "data_model/providers/IDataProvider.h"
#include "data_model/providers/IUserProvider.h"
#include "scene/Component.h"

// Books that a service recommends to one user. There are none until somebody asks for them.
class AIBookRecommendationsManager : public Component {
public:
    static constexpr const char* PREF_AIRECOMMENDATIONS_ID = "PN_AIBookRecommendationsId";

    struct AIBookRecommendations {
        std::vector<std::string> recommended_books;  // the best first
        std::string dateOfLastSync;
        std::string userId;

        void Describe(Fields& f) {
            f("recommended_books", recommended_books)("dateOfLastSync", dateOfLastSync)("userId", userId);
        }
    };

    static Ref<AIBookRecommendationsManager> Instance;

    void GetAIRecommendations(const std::string& userId);

    // A hook for builds that offer recommendations: here nothing asks for them by itself.
    void GetRecommendationsIfNeeded() {}

    std::vector<std::string> GetMyAIRecommendations() const {
        return GetMyAIRecommendationsForced().value_or(std::vector<std::string>());
    }
    // None before the first answer.
    std::optional<std::vector<std::string>> GetMyAIRecommendationsForced() const;
    // In the same order; an empty entry stands for a book that `books` doesn't know.
    std::optional<Records<Model::Book>> GetMyAIModelBookRecommendationsForced(
        const IDataProviderGet<Model::Book>& books) const;

    // What is stored is forgotten when nobody is signed in.
    void UserProvider_InnerStateChanged(UsertableInnerState state);
    void DeleteStoredRecommendation();

protected:
    void OnStart() override;

private:
    void Take(const std::string& answer, const std::string& userId);

    std::optional<AIBookRecommendations> mMyRecommendations;
};
