/*
 * Fetches the dashboard numbers of one user and hands them on once the score has been brought into
 * its range. A missing user is reported without a request.
 */
#include "api/endpoints/children/StatEndpoint.h"

#include "api/endpoints/Requests.h"
#include "base/ForeignJson.h"

void StatEndpoint::GetStat(const Record<Model::User>& user,
                           const std::function<void(Record<Model::DashboardStat>)>& callback,
                           const ErrorMessage& errorCallback) {
    if (!user) {
        if (errorCallback) errorCallback(INVALID_USER, Model::ErrorCode::Exception);
        return;
    }
    Requests::SendAtOnce(errorCallback, [&](APIRequest& request) {
        request.path = "child/" + user->GetId() + "/stat";
        request.apiCallback = [callback](const std::string& answer) {
            auto stat = ForeignJson::Read<Model::DashboardStat>(answer);
            // Keeps the score from 0 to 1: an answer of 1.2 becomes 1, and -0.1 becomes 0.
            stat.lirraScore = std::clamp(stat.lirraScore, 0.0f, 1.0f);
            if (callback) callback(std::make_shared<const Model::DashboardStat>(std::move(stat)));
        };
    });
}
