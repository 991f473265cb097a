/*
 * Gives each user a record of blocked books: fetched for those said to have a blacklist, empty for
 * the others.
 */
#include "api/endpoints/children/BookBlacklistEndpoint.h"

#include "api/endpoints/Requests.h"
#include "api/engine/AccountHandler.h"
#include "base/Json.h"

namespace {

// User "7" gets the id "blacklist_7", whatever id the answer had, so a new list takes the same id
// as the old.
Records<Model::BookBlacklist> MakeList(Model::BookBlacklist blacklist, const std::string& userId) {
    blacklist.id = "blacklist_" + userId;
    blacklist.userId = userId;
    return {std::make_shared<const Model::BookBlacklist>(std::move(blacklist))};
}

}  // namespace

void BookBlacklistEndpoint::GetItems(Callback callback, ErrorMessage errorCallback) {
    const std::vector<std::string> users = AccountHandler::GetBlackListUserIds();
    for (const std::string& id : users) GetUserItems(callback, errorCallback, id);

    std::vector<std::string> others = AccountHandler::GetApiAccountAndChildrenIds();
    // Without this, a user just asked for would also get an empty list. With users {7} and
    // accounts {5, 7}, 7 is fetched and 5 gets an empty one.
    std::erase_if(others, [&](const std::string& id) { return std::ranges::find(users, id) != users.end(); });
    // With nobody left, the callback still runs once, with an empty blacklist and an empty user
    // id.
    if (others.empty()) others.emplace_back();
    for (const std::string& id : others) callback(MakeList({}, id), id);
}

void BookBlacklistEndpoint::GetUserItems(const Callback& callback, const ErrorMessage& errorCallback,
                                         const std::string& userId) {
    if (userId.empty()) return callback(MakeList({}, userId), userId);
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.path = "books/blacklist";
        request.query = "&userId=" + userId;
        request.needsToken = false;
        request.apiCallback = [callback, userId](const std::string& answer) {
            callback(MakeList(Json::Read<Model::BookBlacklist>(answer), userId), userId);
        };
    });
}
