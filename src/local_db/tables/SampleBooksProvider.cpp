/*
 * Offers the sample books only while the adult named by `UserId` is the active user.
 */
#include "local_db/tables/SampleBooksProvider.h"

#include "data_model/users/Adult.h"

bool SampleBooksProvider::UserHasRoleSampleBooks() const {
    const auto user = mUsers.GetActiveUser();
    // The cast gives null for a missing user as well as for a child, so `user->id` is read only
    // when there is an adult.
    return !UserId.empty() && dynamic_cast<const Model::Adult*>(user.get()) && user->id == UserId;
}

Records<Model::Book> SampleBooksProvider::GetBooksForActiveUser() const {
    return UserHasRoleSampleBooks() ? books : Records<Model::Book>();
}
