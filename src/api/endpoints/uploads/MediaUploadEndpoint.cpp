/*
 * Uploads a recording as a form with two parts and hands the server's answer on as text, in the
 * shape that MediaResponse describes.
 */
#include "api/endpoints/uploads/MediaUploadEndpoint.h"

#include "api/endpoints/Requests.h"

void MediaUploadEndpoint::SendMedia(const std::string& mediaFile,
                                    const std::function<void(const std::string& answer)>& callback,
                                    const ErrorMessage& errorCallback) {
    Requests::SendAtOnce(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::POST;
        // A media request has an address without the path and carries no authorization. It has no
        // limit for the whole time, only one for a line that stalls, so a long upload can finish.
        request.isMediaRequest = true;
        request.path = "mock";  // tells it apart in the log
        request.bodyForm = {{.name = "type", .content = "game-audio"},
                            {.name = "media",
                             .content = mediaFile,
                             .fileName = "media.dat",
                             .contentType = "application/octet-stream"}};
        request.apiCallback = [callback](const std::string& answer) {
            if (callback) callback(answer);
        };
    });
}
