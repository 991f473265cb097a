#pragma once

#include "data_model/catalogue/Term.h"
#include "data_model/users/Child.h"

// What books are about, and children can be interested in.
namespace Topics {

Records<Model::Term> GetByTitle();
bool IsChosen(const Model::Term& topic, const Record<Model::Child>& child);

}  // namespace Topics
