/*
 * Derives permissions from the user who is active at the moment of the call, except for the book
 * restriction, which comes from LinkState.
 */
#include "session/Restrictions.h"

#include "session/LinkState.h"
#include "session/Users.h"

bool Restrictions::IsUserDataAvailable() {
    const auto user = Users::GetActive();
    return !user || !user->IsViewRestricted();
}

bool Restrictions::IsUserDataModifiable() {
    const auto user = Users::GetActive();
    return !user || !user->IsUserSSO();
}

bool Restrictions::IsOfflineAvailalbe() {
    const auto user = Users::GetActive();
    return !user || user->IsOfflineAvailable();
}

bool Restrictions::IsBookViewRestricted() { return LinkState::isUserRestrictedToBookView; }

bool Restrictions::IsCloseButtonNeeded() {
    const auto user = Users::GetActive();
    // Unlike the permissions above, this is false without a user.
    return user && user->IsCloseButtonNeeded();
}

bool Restrictions::IsTabsAvailable() {
    constexpr std::size_t levelCount = 9;
    const auto child = Users::GetActiveChild();
    // With eight hidden levels the tabs stay; with nine they go.
    return !child || !child->hiddenLevels || child->hiddenLevels->size() < levelCount;
}
