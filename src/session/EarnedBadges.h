#pragma once

#include "data_model/catalogue/Badge.h"
#include "data_model/users/Child.h"

namespace Query {

// Whether the child has the badge: the server says so, or a book that earns it was finished since.
bool HasEarned(const Model::Child& child, const Model::Badge& badge);

}  // namespace Query
