/*
 * Declares how the data that users have about books is read, saved and assigned. Reading and
 * saving deal with records of a single user, while assigning takes many users and many books of a
 * school in one call.
 */
#pragma once

#include "data_model/ErrorCode.h"
#include "data_model/children/BookUserData.h"

// Books given to users, or taken away from them.
struct BooksAndUsers {
    // Numbers here, although the methods below take a single user's id as a string.
    std::vector<int> userIds;
    std::vector<int> bookIds;

    // The quoted names are those of the written fields; members can be renamed without them.
    void Describe(Fields& f) { f("userIds", userIds)("bookIds", bookIds); }
};

class IBookUserDataEndpoint {
public:
    using ItemsCallback = std::function<void(Records<Model::BookUserData>, const std::string& userId)>;
    using ItemCallback = std::function<void(Record<Model::BookUserData>)>;

    virtual ~IBookUserDataEndpoint() = default;

    // The callback gets one record, not a list.
    virtual void SaveBookUserData(ItemCallback callback, ErrorMessage errorCallback,
                                  const std::string& userId, const Model::BookUserData& data) = 0;
    virtual void DeleteBookUserAssignData(std::function<void()> callback, ErrorMessage errorCallback,
                                          const BooksAndUsers& data, const std::string& schoolId) = 0;
    virtual void SendBookUserAssignData(std::function<void()> callback, ErrorMessage errorCallback,
                                        const BooksAndUsers& data, const std::string& schoolId) = 0;
    // The callback runs once for each child, maybe before the call returns.
    virtual void GetItems(ItemsCallback callback, ErrorMessage errorCallback) = 0;
};
