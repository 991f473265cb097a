#pragma once

#include "data_model/catalogue/Book.h"
#include "data_model/providers/IUserProvider.h"

// Sample books that are offered to one adult.
class SampleBooksProvider {
public:
    explicit SampleBooksProvider(const IUserProvider& users) : mUsers(users) {}

    std::string UserId;  // nobody when empty
    Records<Model::Book> books;

    bool UserHasRoleSampleBooks() const;
    bool UserHasSampleBooks() const { return UserHasRoleSampleBooks() && !books.empty(); }
    Records<Model::Book> GetBooksForActiveUser() const;

private:
    const IUserProvider& mUsers;
};
