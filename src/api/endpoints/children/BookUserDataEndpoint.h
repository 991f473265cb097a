/*
 * Declares the requests for what users have recorded about books and for the assignment of books.
 * GetItems covers the children, while GetBookUserDatas asks for a single user.
 */
#pragma once

#include "api/endpoints/IBookUserDataEndpoint.h"

class BookUserDataEndpoint : public IBookUserDataEndpoint {
public:
    void SaveBookUserData(ItemCallback callback, ErrorMessage errorCallback, const std::string& userId,
                          const Model::BookUserData& data) override;
    void DeleteBookUserAssignData(std::function<void()> callback, ErrorMessage errorCallback,
                                  const BooksAndUsers& data, const std::string& schoolId) override;
    void SendBookUserAssignData(std::function<void()> callback, ErrorMessage errorCallback,
                                const BooksAndUsers& data, const std::string& schoolId) override;
    void GetItems(ItemsCallback callback, ErrorMessage errorCallback) override;

    /* The callback gets userId along with the list, so lists that arrive in a different order can
       still be told apart. */
    void GetBookUserDatas(const ItemsCallback& callback, const ErrorMessage& errorCallback,
                          const std::string& userId);
};
