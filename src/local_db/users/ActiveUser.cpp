/*
 * Keeps track of the account that is logged in, its children and which of them is active. All
 * state is in `mStored`: the user records, and separately the ids that say who belongs to the
 * account. Access is decided by the ids, so a record alone gives no permission. Changes that may
 * remove the active user fall back to the account itself.
 */
#include "local_db/users/ActiveUser.h"

Record<Model::User> ActiveUser::Find(const Model::Text& id) const {
    if (!id) return nullptr;
    const auto& users = mStored.mElements;
    const auto user = std::ranges::find_if(users, [&](const auto& one) { return one->id == id; });
    return user == users.end() ? nullptr : *user;
}

bool ActiveUser::IsMyChild(const std::string& id) const {
    return std::ranges::find(mStored.lastChildrenIds, id) != mStored.lastChildrenIds.end();
}

bool ActiveUser::IsUserHavePermission(const std::string& userId) const {
    // After logging out there is neither an account id nor a child id, so this is false for every
    // id.
    return userId == mStored.lastUserId || IsMyChild(userId);
}

Record<Model::User> ActiveUser::GetUser(const std::string& id) const {
    return IsUserHavePermission(id) ? Find(id) : nullptr;
}

Records<Model::Child> ActiveUser::GetMyChildren() const {
    Records<Model::Child> children;
    for (const auto& user : mStored.mElements) {
        auto child = std::dynamic_pointer_cast<const Model::Child>(user);
        // Goes by the id list because the records may include children that were deleted from it.
        if (child && IsMyChild(child->GetId())) children.push_back(std::move(child));
    }
    return children;
}

void ActiveUser::SetStored(Stored stored) {
    mStored = std::move(stored);
    EnsureActiveUser();
}

// A child may have been removed on another device.
void ActiveUser::EnsureActiveUser() {
    // Needs `mStored` to be complete, so callers run it last.
    if (!GetActiveUser()) mStored.lastActiveUserId = mStored.lastUserId;
}

void ActiveUser::SwitchUser(const std::string& id) {
    // An id outside the account is ignored and the active user stays.
    if (IsUserHavePermission(id)) mStored.lastActiveUserId = id;
}

// Replaces the account's data. No `children` means that nothing is known about them, while an
// empty list means that there are none: for an account with children A and B, the first keeps both
// and the second removes them.
void ActiveUser::SetData(const Record<Model::User>& user,
                         const std::optional<Records<Model::Child>>& children) {
    // Must be found out before `lastUserId` is overwritten below.
    const bool isSameAccount = mStored.lastUserId == user->id;
    Records<Model::User> users{user};
    if (children) {
        users.insert(users.end(), children->begin(), children->end());
    } else if (isSameAccount) {
        // Reads the old ids and records, so it has to run before both are replaced. Another
        // account doesn't inherit these children.
        const auto known = GetMyChildren();
        users.insert(users.end(), known.begin(), known.end());
    }
    mStored.lastChildrenIds.clear();
    // The first element is the account itself and must not be listed as its own child.
    for (auto child = users.begin() + 1; child != users.end(); ++child) {
        mStored.lastChildrenIds.push_back((*child)->GetId());
    }
    mStored.lastUserId = user->id;
    mStored.mElements = std::move(users);
    EnsureActiveUser();
}

// Replaces the record with the same id or appends a new one. It leaves the ids alone, so an
// appended user isn't accessible by this step alone.
void ActiveUser::OnSaved(Record<Model::User> user) {
    auto& users = mStored.mElements;
    const auto known = std::ranges::find_if(users, [&](const auto& one) { return one->id == user->id; });
    if (known == users.end()) {
        users.push_back(std::move(user));
    } else {
        *known = std::move(user);
    }
}

void ActiveUser::OnChildRegistered(const Record<Model::Child>& child) {
    OnSaved(child);
    // Makes the new child part of the account; the record that was just saved isn't enough for
    // `GetUser` to return it.
    mStored.lastChildrenIds.push_back(child->GetId());
}

// Removes the id but not the record, which is enough for `GetMyChildren` and `GetUser` to leave
// the child out. If the child was active, the account takes over.
void ActiveUser::DeleteChild(const std::string& childId) {
    auto& ids = mStored.lastChildrenIds;
    const auto child = std::ranges::find(ids, childId);
    if (child != ids.end()) ids.erase(child);
    if (mStored.lastActiveUserId == childId) mStored.lastActiveUserId = mStored.lastUserId;
}

// Clears the ids and keeps the records, which the next `SetData` replaces. With no account id
// left, that call doesn't take the old children over for an account that has an id.
void ActiveUser::LogOut() {
    mStored.lastUserId.reset();
    mStored.lastActiveUserId.reset();
    mStored.lastChildrenIds.clear();
}
