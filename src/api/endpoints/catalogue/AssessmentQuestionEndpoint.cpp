#include "api/endpoints/catalogue/AssessmentQuestionEndpoint.h"

#include "api/endpoints/Requests.h"
#include "api/endpoints/catalogue/LatestUpdate.h"
#include "base/Json.h"

void AssessmentQuestionEndpoint::GetItems(Callback callback, ErrorMessage errorCallback,
                                          Translations::Lang language) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.path = "questionBank";
        request.apiCallback = [callback, errorCallback, language](const std::string& answer) {
            std::optional<Records<Model::AssessmentQuestion>> questions;
            if (!answer.empty()) Json::Read(answer, questions);
            if (!questions) return errorCallback("Could not fetch data", Model::ErrorCode::InvalidData);
            callback(*questions, language);
        };
    });
}

void AssessmentQuestionEndpoint::GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage errorCallback,
                                                 Translations::Lang) {
    FetchLatestUpdate(callback, errorCallback, "questionBank/latestUpdate");
}
