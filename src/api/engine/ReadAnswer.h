#pragma once

#include "base/Json.h"
#include "data_model/users/User.h"

// What an answer must hold to be one. Throws a `FormatError` when it doesn't.
namespace ReadAnswer {

// An answer without a list would otherwise empty what is stored.
template <class List>
List AsList(const std::string& answer) {
    auto list = Json::Read<std::optional<List>>(answer);
    if (!list) throw FormatError("the answer has no list");
    return std::move(*list);
}

// A user without an id would take the place of the account, and nobody could be told from it.
template <class Kind>
std::shared_ptr<Kind> AsUser(const std::string& answer) {
    auto user = std::make_shared<Kind>(Json::Read<Kind>(answer));
    if (user->GetId().empty()) throw FormatError("the answer has no user");
    return user;
}

}  // namespace ReadAnswer
