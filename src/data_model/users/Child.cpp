/*
 * Describes a child's account and builds the version of it that is sent when a profile is saved.
 * MergeValues starts from a full copy, empties the members a child's save must not carry, then
 * lays the changed values over the rest. The shared profile part comes from User::TakeProfile, and
 * Clean afterwards decides whether the username stays.
 */
#include "data_model/users/Child.h"

#include "data_model/Changes.h"

namespace Model {

void Child::Describe(Fields& f) {
    User::Describe(f);
    f("level", level)("isFirstLogin", isFirstLogin)("interestedTopics", interestedTopics);
    f("hiddenLevels", hiddenLevels)("studentDatas", studentDatas)("badges", badges);
    f("weeklyReport", weeklyReport)("age", age)("birthyear", birthyear)("statistics", statistics);
    f("canStartLexileSchool", canStartLexileSchool);
    f("canStartLirraPlacementTestSchool", canStartLirraPlacementTestSchool);
    f("ability", ability)("uncertaintity", uncertaintity)("lexileTestDate", lexileTestDate);
    f("isVoiceRecordingEnabled", isVoiceRecordingEnabled)("readTimeGoal", readTimeGoal);
    f("assignedPlaylists", assignedPlaylists);
    f.Value("CanStartLirraPlacementTestSchool", &Child::CanStartLirraPlacementTestSchool);
    f.Value("ReadTimeGoal", &Child::GetWrittenGoal);
}

std::shared_ptr<User> Child::MergeValues(const User* change) const {
    const auto* child = dynamic_cast<const Child*>(change);
    // A change of another kind goes to the base, whose result is a plain User without any of the
    // child's members. No change at all passes on, as Copy relies on that to get a Child back.
    if (change && !child) return User::MergeValues(change);
    auto merged = std::make_shared<Child>(*this);
    // These stay absent even if the change holds them, as no TakeChange below names them.
    merged->mobileNumber.reset();
    merged->level.reset();
    merged->hiddenLevels.reset();
    merged->canStartLirraPlacementTestSchool.reset();
    merged->readTimeGoal.reset();
    merged->assignedPlaylists.reset();
    if (!child) return merged;
    merged->TakeProfile(*child);
    TakeChange(merged->age, child->age);
    TakeChange(merged->birthyear, child->birthyear);
    TakeChange(merged->isFirstLogin, child->isFirstLogin);
    TakeChange(merged->interestedTopics, child->interestedTopics);
    TakeChange(merged->badges, child->badges);
    TakeChange(merged->weeklyReport, child->weeklyReport);
    TakeChange(merged->ability, child->ability);
    TakeChange(merged->uncertaintity, child->uncertaintity);
    TakeChange(merged->lexileTestDate, child->lexileTestDate);
    TakeChange(merged->isVoiceRecordingEnabled, child->isVoiceRecordingEnabled);
    return merged;
}

void Child::Clean(bool isUsernameChanged) {
    // Unlike User::Clean, a username that was really changed is kept, so the new one is sent.
    if (!isUsernameChanged) username.reset();
}

}  // namespace Model
