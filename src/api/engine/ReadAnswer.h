#pragma once

#include "base/ForeignJson.h"
#include "base/Logging.h"
#include "data_model/users/User.h"

// What an answer must hold to be one. Throws a `FormatError` when it doesn't.
namespace ReadAnswer {

// An answer without a list would otherwise empty what is stored.
template <class T>
std::vector<T> AsList(const std::string& answer) {
    auto list = ForeignJson::Read<std::optional<std::vector<T>>>(answer);
    if (!list) throw FormatError("the answer has no list");
    return std::move(*list);
}

// Tables find records by their id, so one without has no place there.
template <class T, class Id = std::string (T::*)() const>
void LeaveOutWithoutId(std::vector<T>& records, Id getId = &T::GetId) {
    const auto count =
        std::erase_if(records, [&](const T& record) { return std::invoke(getId, record).empty(); });
    if (count > 0) LogWarning("Left out of an answer: records without an id, " + std::to_string(count));
}

// A user without an id would take the place of the account, and nobody could be told from it.
template <class Kind>
std::shared_ptr<Kind> AsUser(const std::string& answer) {
    auto user = std::make_shared<Kind>(ForeignJson::Read<Kind>(answer));
    if (user->GetId().empty()) throw FormatError("the answer has no user");
    return user;
}

}  // namespace ReadAnswer
