/*
 * Holds what all accounts share: their described fields, the merging of profile changes, and the
 * translation between a stored kind name and a C++ type. The derived MergeValues methods use
 * TakeProfile for the common members and treat the others themselves. RecordKinds uses the same
 * three names for reading and writing, so a stored user comes back as the type it was saved from.
 */
#include "data_model/users/User.h"

#include "data_model/Changes.h"
#include "data_model/users/Child.h"
#include "data_model/users/Teacher.h"

namespace Model {

void User::Describe(Fields& f) {
    DatabaseItem::Describe(f);
    f("username", username)("mobileNumber", mobileNumber)("name", name)("avatar", avatar);
    f("type", type)("sso", sso);
    f.Value("IsUserSSO", &User::IsUserSSO).Value("IsOfflineAvailable", &User::IsOfflineAvailable);
    f.Value("IsViewRestricted", &User::IsViewRestricted);
    f.Value("IsCloseButtonNeeded", &User::IsCloseButtonNeeded);
    f.Value("IsStayLoggedIn", &User::IsStayLoggedIn);
}

std::string User::GetName() const {
    // An absent name and one of blanks alone both give an empty text. For "  Ann Lee " the first
    // letter is at 2 and the last at 8, so 7 characters are taken.
    const std::string text = name.value_or("");
    const auto first = text.find_first_not_of(' ');
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(' ') - first + 1);
}

std::shared_ptr<User> User::MergeValues(const User* change) const {
    auto merged = std::make_shared<User>(*this);
    if (change) {
        merged->TakeProfile(*change);
        TakeChange(merged->mobileNumber, change->mobileNumber);
        TakeChange(merged->type, change->type);
    }
    return merged;
}

void User::TakeProfile(const User& change) {
    TakeChange(id, change.id);
    TakeChange(username, change.username);
    TakeChange(name, change.name);
    TakeChange(avatar, change.avatar);
    TakeChange(sso, change.sso);
}

void User::Clean(bool) { username.reset(); }

}  // namespace Model

namespace {

constexpr std::string_view module = "Lirra.DataConnection.Model";

// "Child" becomes "Lirra.DataConnection.Model.Child, Lirra.DataConnection.Model". Stored data is
// matched against this exact text.
std::string MakeKindName(std::string_view kind) {
    return std::string(module) + "." + std::string(kind) + ", " + std::string(module);
}

const std::string adult = MakeKindName("Adult");
const std::string teacher = MakeKindName("Teacher");
const std::string child = MakeKindName("Child");

}  // namespace

std::unique_ptr<Model::User> RecordKinds<Model::User>::Create(std::string_view name) {
    if (name.empty()) return std::make_unique<Model::User>();
    if (name == adult) return std::make_unique<Model::Adult>();
    if (name == teacher) return std::make_unique<Model::Teacher>();
    if (name == child) return std::make_unique<Model::Child>();
    // An unknown kind gives null, while a missing one has already given a plain User.
    return nullptr;
}

std::string_view RecordKinds<Model::User>::GetName(const Model::User& user) {
    // Teacher derives from Adult, so it must be tested first, or teachers would be stored as
    // adults.
    if (dynamic_cast<const Model::Teacher*>(&user)) return teacher;
    if (dynamic_cast<const Model::Adult*>(&user)) return adult;
    if (dynamic_cast<const Model::Child*>(&user)) return child;
    return {};
}
