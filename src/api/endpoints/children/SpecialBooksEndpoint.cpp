/*
 * Fetches the special books of the account and its children, with one request for each user. The
 * books of a user are gathered in a single record, which the callback gets with the user's id.
 */
#include "api/endpoints/children/SpecialBooksEndpoint.h"

#include "api/endpoints/Requests.h"
#include "api/engine/AccountHandler.h"
#include "api/engine/ReadAnswer.h"

void SpecialBooksEndpoint::GetItems(Callback callback, ErrorMessage errorCallback) {
    const Model::Text account = AccountHandler::GetApiAccountId();
    // The callback answers here, not errorCallback: the list is empty, and the text stands where
    // callers otherwise find the id of a user.
    if (!account) return callback({}, "not logged in");
    GetUserItems(callback, errorCallback, *account);
    for (const std::string& child : AccountHandler::GetChildrenIds()) {
        if (child != *account) GetUserItems(callback, errorCallback, child);
    }
}

void SpecialBooksEndpoint::GetUserItems(const Callback& callback, const ErrorMessage& errorCallback,
                                        const std::string& userId) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.path = "books/" + userId + "/specials";
        request.query = "&userId=" + userId;
        request.needsToken = false;
        request.apiCallback = [callback, userId](const std::string& answer) {
            Model::SpecialBook special;
            // A user without such books still gets a record, with an id like "special_7" and an
            // empty list in it.
            special.id = "special_" + userId;
            special.userId = userId;
            auto books = ReadAnswer::AsList<Model::Book>(answer);
            ReadAnswer::LeaveOutWithoutId(books);
            special.books = Share(std::move(books));
            callback({std::make_shared<const Model::SpecialBook>(std::move(special))}, userId);
        };
    });
}
