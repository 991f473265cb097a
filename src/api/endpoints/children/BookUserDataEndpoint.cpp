/*
 * Fetches and saves what users have recorded about single books, and assigns books to users or
 * takes them back. GetItems goes through the children and lets GetBookUserDatas send a request for
 * each, which reads the list in the background and passes it on with the user's id. Records from
 * the server get their owner and id from SetOwner, since both are made from the user who was asked
 * for. The two assignment methods differ only in the request type and share SendAssignment.
 */
#include "api/endpoints/children/BookUserDataEndpoint.h"

#include "api/endpoints/ForEachChild.h"
#include "api/endpoints/Requests.h"
#include "api/engine/ReadAnswer.h"

namespace {

constexpr Json::Style withoutNulls{.isIndented = true, .hasNulls = false};

std::string GetBookDataPath(const std::string& userId) { return "child/" + userId + "/bookUserData"; }

void SetOwner(Model::BookUserData& data, const std::string& userId) {
    data.userId = userId;
    // Book "12" of user "7" gets the id "12_7", so the records of two children about the same book
    // stay apart.
    data.id = data.GetBookId() + "_" + userId;
}

void SendAssignment(RequestType type, const std::function<void()>& callback,
                    const ErrorMessage& errorCallback, const BooksAndUsers& data,
                    const std::string& schoolId) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.type = type;
        // Besides choosing the address, this makes the body go out with a DELETE, which otherwise
        // needs forceSendBody.
        request.isAdminRequest = true;
        // An admin address is built from the path alone and leaves out request.query, so the
        // school must be part of the path, as in "users/assignBooks?schoolId=5".
        request.path = "users/assignBooks" + (schoolId.empty() ? "" : "?schoolId=" + schoolId);
        request.body = Json::Write(data, withoutNulls);
        request.apiCallback = Requests::IgnoringAnswer(callback);
    });
}

}  // namespace

void BookUserDataEndpoint::GetItems(ItemsCallback callback, ErrorMessage errorCallback) {
    ForEachChild(callback,
                 [&](const std::string& child) { GetBookUserDatas(callback, errorCallback, child); });
}

void BookUserDataEndpoint::GetBookUserDatas(const ItemsCallback& callback, const ErrorMessage& errorCallback,
                                            const std::string& userId) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.path = GetBookDataPath(userId);
        request.query = std::string(APIRequest::LANGUEGEQUERY) + "=cn";  // the records have no language
        request.ReadAside<Records<Model::BookUserData>>(
            [userId](const std::string& answer) {
                auto items = ReadAnswer::AsList<Model::BookUserData>(answer);
                // This must come before SetOwner, which would give a record without a book an id
                // like "_7".
                ReadAnswer::LeaveOutWithoutId(items, &Model::BookUserData::GetBookId);
                for (Model::BookUserData& data : items) SetOwner(data, userId);
                return Share(std::move(items));
            },
            [callback, userId](const auto& items) { callback(items, userId); });
    });
}

void BookUserDataEndpoint::SaveBookUserData(ItemCallback callback, ErrorMessage errorCallback,
                                            const std::string& userId, const Model::BookUserData& data) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::PUT;
        request.path = GetBookDataPath(userId) + "/" + data.GetBookId();
        request.body = Json::Write(data, withoutNulls);
        request.apiCallback = [callback, userId](const std::string& answer) {
            auto saved = ForeignJson::Read<Model::BookUserData>(answer);
            // The callback gets the record as the server answered it, not the data that was sent,
            // so owner and id are put in again.
            SetOwner(saved, userId);
            callback(std::make_shared<const Model::BookUserData>(std::move(saved)));
        };
    });
}

void BookUserDataEndpoint::SendBookUserAssignData(std::function<void()> callback, ErrorMessage errorCallback,
                                                  const BooksAndUsers& data, const std::string& schoolId) {
    SendAssignment(RequestType::POST, callback, errorCallback, data, schoolId);
}

void BookUserDataEndpoint::DeleteBookUserAssignData(std::function<void()> callback,
                                                    ErrorMessage errorCallback, const BooksAndUsers& data,
                                                    const std::string& schoolId) {
    SendAssignment(RequestType::DELETE, callback, errorCallback, data, schoolId);
}
