/*
 * Fetches the scored recordings of each child with a request of its own, and gives every recording
 * its user and an id. The callback therefore runs child by child, in the order the answers come.
 */
#include "api/endpoints/children/AnalizedVoicesEndpoint.h"

#include "api/endpoints/ForEachChild.h"
#include "api/endpoints/Requests.h"
#include "api/engine/ReadAnswer.h"

void AnalizedVoicesEndpoint::GetItems(Callback callback, ErrorMessage errorCallback) {
    ForEachChild(callback,
                 [&](const std::string& child) { GetAnalizedVoices(callback, errorCallback, child); });
}

void AnalizedVoicesEndpoint::GetAnalizedVoices(const Callback& callback, const ErrorMessage& errorCallback,
                                               const std::string& userId) {
    Requests::SendAtOnce(errorCallback, [&](APIRequest& request) {
        request.path = "child/" + userId + "/analizedVoices";
        request.apiCallback = [callback, userId](const std::string& answer) {
            auto voices = ReadAnswer::AsList<Model::AnalizedVoices>(answer);
            for (Model::AnalizedVoices& voice : voices) {
                // Child "7", book "12", page guid "ab", page 3 and time "t" give the id
                // "7_12_ab_3_t". A missing part leaves its place empty, as in "7__ab_3_t". An id
                // or user from the answer is overwritten.
                voice.userId = userId;
                // A whole class may record the same page in the same second.
                voice.id = userId + "_" + voice.bookId.value_or("") + "_" + voice.pageGuid.value_or("") +
                           "_" + std::to_string(voice.pageNumber) + "_" + voice.recordTime.value_or("");
            }
            if (callback) callback(Share(std::move(voices)), userId);
        };
    });
}
