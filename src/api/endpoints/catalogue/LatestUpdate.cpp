/*
 * Fetches a single date that is the whole answer, not a field of an object.
 */
#include "api/endpoints/catalogue/LatestUpdate.h"

#include "api/endpoints/Requests.h"
#include "base/FormatError.h"

void FetchLatestUpdate(const LatestUpdateCallback& callback, const ErrorMessage& errorCallback,
                       const std::string& path) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.path = path;
        request.apiCallback = [callback](const std::string& answer) {
            const auto date = DateTime::Parse(answer);
            // Passing on an empty date would mean "no way to know", and the list would count as
            // newer.
            if (!date) throw FormatError("the time of an update is not a date");
            callback(date);
        };
    });
}
