/*
 * Merges a teacher's profile with mobileNumber left absent, handing a change of another kind to
 * Adult::MergeValues.
 */
#include "data_model/users/Teacher.h"

namespace Model {

std::shared_ptr<User> Teacher::MergeValues(const User* change) const {
    if (change && !dynamic_cast<const Teacher*>(change)) return Adult::MergeValues(change);
    auto merged = std::make_shared<Teacher>(*this);
    merged->mobileNumber.reset();
    if (change) merged->TakeProfile(*change);
    return merged;
}

}  // namespace Model
