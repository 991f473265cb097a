/*
 * Merges a change into a copy of an adult.
 */
#include "data_model/users/Adult.h"

namespace Model {

std::shared_ptr<User> Adult::MergeValues(const User* change) const {
    // A change of another type is left to User; a null one still yields a copy, without the mobile
    // number.
    if (change && !dynamic_cast<const Adult*>(change)) return User::MergeValues(change);
    auto merged = std::make_shared<Adult>(*this);
    merged->mobileNumber.reset();
    if (change) merged->TakeProfile(*change);
    return merged;
}

}  // namespace Model
