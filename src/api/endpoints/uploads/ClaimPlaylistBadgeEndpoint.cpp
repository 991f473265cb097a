/*
 * Posts the claim for a playlist badge of one user and logs how it ended. The text of the answer
 * isn't used, as its arrival is enough.
 */
#include "api/endpoints/uploads/ClaimPlaylistBadgeEndpoint.h"

#include "api/endpoints/Requests.h"
#include "base/Json.h"
#include "base/Logging.h"

void ClaimPlaylistBadgeEndpoint::ClaimPlaylists(const std::string& userId,
                                                const Model::ClaimPlaylistData& data,
                                                const std::function<void()>& callback,
                                                const ErrorMessage& errorCallback) {
    // Stands in for errorCallback so that a failure is logged even when that is empty. It holds a
    // copy because it may be called after this function has returned.
    const auto reportError = [errorCallback](const std::string& message, Model::ErrorCode code) {
        LogInfo("Playlist claim not sent");
        if (errorCallback) errorCallback(message, code);
    };
    Requests::SendAtOnce(reportError, [&](APIRequest& request) {
        request.type = RequestType::POST;
        request.path = "child/" + userId + "/playlistBadgeClaim";
        request.body = Json::Write(data);
        request.apiCallback = [callback](const std::string&) {
            LogInfo("Playlist claim successfull");
            if (callback) callback();
        };
    });
}
