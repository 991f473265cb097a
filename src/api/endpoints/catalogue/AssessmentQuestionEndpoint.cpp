/*
 * Fetches the questions of the placement test and the time they last changed. The language is not
 * sent; it is only handed back to the callback.
 */
#include "api/endpoints/catalogue/AssessmentQuestionEndpoint.h"

#include "api/endpoints/Requests.h"
#include "api/endpoints/catalogue/LatestUpdate.h"
#include "base/ForeignJson.h"

void AssessmentQuestionEndpoint::GetItems(Callback callback, ErrorMessage errorCallback,
                                          Translations::Lang language) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.path = "questionBank";
        // Copies what it needs, because it may run after GetItems has returned.
        request.apiCallback = [callback, errorCallback, language](const std::string& answer) {
            using Questions = std::optional<Records<Model::AssessmentQuestion>>;
            // An empty answer is not parsed and ends as InvalidData, like one that holds no value.
            // An empty list is a value and reaches `callback`.
            const auto questions = answer.empty() ? Questions() : ForeignJson::Read<Questions>(answer);
            if (!questions) return errorCallback("Could not fetch data", Model::ErrorCode::InvalidData);
            callback(*questions, language);
        };
    });
}

void AssessmentQuestionEndpoint::GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage errorCallback,
                                                 Translations::Lang) {
    FetchLatestUpdate(callback, errorCallback, "questionBank/latestUpdate");
}
