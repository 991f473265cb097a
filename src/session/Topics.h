#pragma once

#include "data_model/catalogue/Term.h"
#include "data_model/users/Child.h"

// What books are about, and children can be interested in.
namespace Topics {

Records<Model::Term> GetByTitle();
std::vector<std::string> GetInterests();  // the ids of those that the active child has chosen
bool IsChosen(const Model::Term& topic, const Record<Model::Child>& child);

}  // namespace Topics
