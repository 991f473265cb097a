#pragma once

#include "data_model/users/Child.h"

// Who is there. Each answers none where there is no such person.
namespace Users {

Record<Model::User> GetLoggedIn();
Record<Model::User> GetActive();  // the account, or the child of it that was chosen
Record<Model::Child> GetActiveChild();
Records<Model::Child> GetChildren();  // of the account

inline Record<Model::Child> AsChild(const Record<Model::User>& user) {
    return std::dynamic_pointer_cast<const Model::Child>(user);
}
bool IsTeacher(const Record<Model::User>& user);
bool IsSame(const Record<Model::User>& a, const Record<Model::User>& b);  // whatever the age of the records

}  // namespace Users

namespace Query {

bool UserIsTeacherOrParent(const Record<Model::User>& user);

// Whether the placement test, and the reading-level test, are open to them.
bool CanStartAssessment(const Record<Model::User>& user);
bool CanStartLexile(const Record<Model::User>& user);

// The title of the level that was set, else the level that goes with the score of the reading-level test.
std::string ConvertAbilityToLevel(std::optional<int> ability, const Record<Model::Level>& level);

}  // namespace Query
