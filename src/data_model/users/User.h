#pragma once

#include "data_model/catalogue/Avatar.h"
#include "data_model/users/SSOData.h"

namespace Model {

// The account of one person. `type` names its kind, in any case.
struct User : DatabaseItem {
    Text username;  // to sign in with
    Text mobileNumber;
    Text name;
    Record<Avatar> avatar;
    Text type;
    std::optional<SSOData> sso;  // of accounts signed in by another platform

    void Describe(Fields& f) override;

    bool IsUserSSO() const { return sso.has_value(); }
    bool IsOfflineAvailable() const { return !sso || sso->isOfflineAvailable.value_or(true); }
    bool IsViewRestricted() const { return sso && sso->isViewRestricted.value_or(false); }
    bool IsCloseButtonNeeded() const { return sso && sso->isCloseButtonNeeded.value_or(false); }
    bool IsStayLoggedIn() const { return sso && sso->isStayLoggedIn.value_or(false); }
    std::string GetName() const;  // without blanks around it

    // What a changed profile sends: the members that may be changed, from `change` where it has them. The
    // others stay absent, so that the server keeps its own.
    virtual std::shared_ptr<User> MergeValues(const User* change) const;

    // Takes out what must not be sent with a saved profile.
    virtual void Clean(bool isUsernameChanged);

protected:
    void TakeProfile(const User& change);
};

// A profile to be changed and saved, of the same kind as `user`.
template <class Kind>
std::shared_ptr<Kind> Copy(const Kind& user) {
    return std::static_pointer_cast<Kind>(user.MergeValues(nullptr));
}

}  // namespace Model

// Tells the kinds of stored users apart; plain ones carry no such member.
template <>
struct RecordKinds<Model::User> {
    static constexpr std::string_view member = "$type";
    static std::unique_ptr<Model::User> Create(std::string_view name);
    static std::string_view GetName(const Model::User& user);
};
