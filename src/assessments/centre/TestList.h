#pragma once

#include "data_model/users/User.h"
#include "screens/models/assessments/Tests.h"

// The cards of a child's comprehension tests: those to take, a placeholder, and the finished ones. Grown-ups
// see only the finished ones.
namespace Query {

std::shared_ptr<ScreenModel::Tests> TestsChild();  // of the child on the dashboard
std::shared_ptr<ScreenModel::Tests> GetTests(const Record<Model::User>& user);

}  // namespace Query
