/*
 * Keeps the level that is chosen for the active user and tests lists of terms against a level.
 * ChosenLevel starts afresh when the user changes; LevelFilter is built from a level id and does
 * the testing.
 */
#include "session/ChosenLevels.h"

#include <algorithm>

#include "base/Unicode.h"
#include "data_model/providers/ITermProvider.h"
#include "local_db/LocalData.h"
#include "session/Users.h"

// An id that is not among the level terms reads as empty, but mLevel keeps it, so it counts again
// once the terms include it.
std::string ChosenLevel::Get() const {
    if (mLevel.empty() || mLevel == all) return mLevel;
    const auto isChosen = [&](const auto& level) { return level->id == mLevel; };
    return std::ranges::any_of(LocalData::termProvider().GetLevelTerms(), isChosen) ? mLevel : "";
}

void ChosenLevel::FollowUser() {
    const auto user = Users::GetActive();
    const std::string userId = user ? user->GetId() : "";
    // Without this, a repeated call for the same user would undo the choice made since.
    if (mLatestUser == userId) return;
    mLatestUser = userId;
    mLevel = Users::AsChild(user) && mStartOfChildren == Start::OwnLevel ? GetOwnLevel() : "";
}

void ChosenLevel::SelectChildLevelForced() {
    if (Users::GetActiveChild()) mLevel = GetOwnLevel();
}

// Needs an active child, which it does not check; both callers do so first.
std::string ChosenLevel::GetOwnLevel() const {
    const auto child = Users::GetActiveChild();
    const std::string title = Query::ConvertAbilityToLevel(child->ability, child->level);
    for (const auto& level : LocalData::termProvider().GetLevelTerms()) {
        if (level->title == title) return level->GetId();
    }
    // No level has that title, so the present choice stays.
    return Get();
}

LevelFilter::LevelFilter(std::string level) {
    const std::string plain = Unicode::ToLower(Unicode::Trim(level));
    if (plain.empty() || plain == "all") return;
    mLevel = std::move(level);
    const auto levels = LocalData::termProvider().GetLevelTerms();
    mIsFirstLevel = !levels.empty() && levels.front()->id == mLevel;
}

bool LevelFilter::Accepts(const std::vector<std::string>& terms) const {
    if (!IsOn()) return true;
    // A book without level terms counts as one of the first level: it passes a filter on that
    // level and fails on the others.
    return terms.empty() ? mIsFirstLevel : std::ranges::find(terms, mLevel) != terms.end();
}
