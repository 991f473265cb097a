/*
 * Fetches the game results of the children and sends new results of one user. Fetched answers are
 * converted in the background and passed on with the child's id. For sending, the records are
 * sorted by their start, limited, copied and written into one body.
 */
#include "api/endpoints/uploads/GamePlayResultEndpoint.h"

#include "api/endpoints/ForEachChild.h"
#include "api/endpoints/uploads/Upload.h"
#include "data_model/results/GamePlayResultConverter.h"

namespace {

// Touching a right answer twice doesn't make it better.
void LimitCorrectAttempts(Model::GamePlayResult& result) {
    // Other types of result stay as they are. With 5 elements, 7 right attempts become 5, and 3
    // stay 3.
    if (auto* counted = dynamic_cast<Model::CorrectAndWrongResult*>(&result)) {
        counted->numberOfCorrectAttempts =
            std::min(counted->numberOfCorrectAttempts, counted->numberOfElements);
    }
}

}  // namespace

void GamePlayResultEndpoint::GetItems(ItemsCallback callback, ErrorMessage errorCallback) {
    ForEachChild(callback,
                 [&](const std::string& child) { GetGamePlayResults(callback, errorCallback, child); });
}

void GamePlayResultEndpoint::GetGamePlayResults(const ItemsCallback& callback,
                                                const ErrorMessage& errorCallback,
                                                const std::string& childId) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.path = "child/" + childId + "/gamePlayResults";
        request.ReadAside<Records<Model::GamePlayResult>>(
            [](const std::string& answer) {
                const auto results = GamePlayResultConverter::ConvertApiResponse(answer);
                // The owner is taken from the readerId of the result, not from childId.
                for (const auto& result : results) result->userId = result->readerId;
                return Records<Model::GamePlayResult>(results.begin(), results.end());
            },
            [callback, childId](const auto& results) { callback(results, childId); });
    });
}

void GamePlayResultEndpoint::SendData(SentCallback callback, ErrorMessage errorCallback,
                                      const std::vector<std::shared_ptr<Model::GamePlayResult>>& records,
                                      const std::string& userId) {
    // An empty list counts as sent: the callback gets 0 at once, and there is no request.
    if (records.empty()) return callback(0);
    Requests::Send(errorCallback, [&](APIRequest& request) {
        Records<Model::GamePlayResult> results;
        for (const auto& record : SortByTime(records, &Model::GamePlayResult::beginsAt)) {
            // This changes the caller's own record, since sorting copies only the pointers. The
            // limit must come before the copy that is sent.
            LimitCorrectAttempts(*record);
            results.push_back(record->Copy());
        }
        request.type = RequestType::POST;
        request.path = "child/" + userId + "/gamePlayResult";
        request.body = WriteUpload(std::move(results));
        request.apiCallback = [callback](const std::string&) { callback(0); };
    });
}
