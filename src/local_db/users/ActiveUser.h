#pragma once

#include "data_model/users/Child.h"

// The signed-in account, its children, and which of them uses the program.
class ActiveUser {
public:
    // What the user table's file holds of it.
    struct Stored {
        Records<Model::User> mElements;
        Model::Text lastUserId;  // of the signed-in account
        std::vector<std::string> lastChildrenIds;
        Model::Text lastActiveUserId;

        void Describe(Fields& f) {
            f("mElements", mElements)("lastUserId", lastUserId)("lastChildrenIds", lastChildrenIds);
            f("lastActiveUserId", lastActiveUserId);
        }
    };

    const Stored& GetStored() const { return mStored; }
    void SetStored(Stored stored);

    bool IsLoggedIn() const { return GetLoggedInUser() != nullptr; }
    Record<Model::User> GetLoggedInUser() const { return Find(mStored.lastUserId); }
    Record<Model::User> GetActiveUser() const { return Find(mStored.lastActiveUserId); }
    Record<Model::User> GetUser(const std::string& id) const;  // none of other accounts
    Records<Model::Child> GetMyChildren() const;
    bool IsUserHavePermission(const std::string& userId) const;

    void SwitchUser(const std::string& id);
    // Without `children` an account that is already signed in keeps those it has. An active user who is still
    // there stays active.
    void SetData(const Record<Model::User>& user, const std::optional<Records<Model::Child>>& children);
    void OnSaved(Record<Model::User> user);
    void OnChildRegistered(const Record<Model::Child>& child);
    void DeleteChild(const std::string& childId);
    void LogOut();

private:
    Record<Model::User> Find(const Model::Text& id) const;
    bool IsMyChild(const std::string& id) const;
    void EnsureActiveUser();

    Stored mStored;
};
