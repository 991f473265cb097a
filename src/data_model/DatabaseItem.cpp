/*
 * Decides when two records count as the same one, by their ids and type and not by other values.
 */
#include "data_model/DatabaseItem.h"

namespace Model {

bool DatabaseItem::Equals(const DatabaseItem& other) const {
    return !id || (id == other.id && typeid(*this) == typeid(other));
}

bool UserSpecificData::Equals(const DatabaseItem& other) const {
    // Derived types pass this cast too; anything else gives null, so the answer is false.
    const auto* data = dynamic_cast<const UserSpecificData*>(&other);
    return data && id == data->id && userId == data->userId;
}

bool BooksUserSpecificData::Equals(const DatabaseItem& other) const {
    const auto* data = dynamic_cast<const BooksUserSpecificData*>(&other);
    return data && id == data->id;
}

}  // namespace Model
