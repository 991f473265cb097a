/*
 * Finds people through the user provider, tells their roles by the type of the record, and works
 * out tests and levels from that. Nothing is kept here, so each call asks the provider again.
 */
#include "session/Users.h"

#include "data_model/providers/IConfigDataProvider.h"
#include "data_model/providers/IUserProvider.h"
#include "data_model/users/Teacher.h"
#include "local_db/LocalData.h"
#include "session/Restrictions.h"

Record<Model::User> Users::GetLoggedIn() { return LocalData::userProvider().GetLoggedInUser(); }
Record<Model::User> Users::GetActive() { return LocalData::userProvider().GetActiveUser(); }
Record<Model::Child> Users::GetActiveChild() { return AsChild(GetActive()); }
Records<Model::Child> Users::GetChildren() { return LocalData::userProvider().GetMyChildren(); }

bool Users::IsTeacher(const Record<Model::User>& user) {
    // The cast of a null pointer gives null, so a guest is no teacher.
    return dynamic_cast<const Model::Teacher*>(user.get());
}

bool Users::IsSame(const Record<Model::User>& a, const Record<Model::User>& b) {
    return a && b && a->GetId() == b->GetId();
}

bool Query::UserIsTeacherOrParent(const Record<Model::User>& user) {
    return dynamic_cast<const Model::Adult*>(user.get());
}

bool Query::CanStartAssessment(const Record<Model::User>& user) { return Users::AsChild(user) != nullptr; }

bool Query::CanStartLexile(const Record<Model::User>& user) {
    // The restriction is that of the active user, even when `user` is somebody else.
    return Users::AsChild(user) && Restrictions::IsUserDataModifiable();
}

std::string Query::ConvertAbilityToLevel(std::optional<int> ability, const Record<Model::Level>& level) {
    if (level) return level->title.value_or("");
    // No score and a score of 0 both give the first level; past this line the ability is known to
    // be set.
    if (ability.value_or(0) == 0) return "1";
    const std::vector<int> steps = LocalData::configDataTable().GetIntArray("lexile_score_steps");
    std::size_t reached = 1;
    for (std::size_t i = 0; i < steps.size(); ++i) {
        // With steps 100, 200 and 300, a score of 250 gives "3", and exactly 200 gives "2", as a
        // step must be exceeded.
        if (steps[i] < *ability) reached = i + 2;
    }
    return std::to_string(reached);
}
