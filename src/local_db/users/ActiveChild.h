#pragma once

#include "data_model/providers/IUserProvider.h"

// None when an adult uses the program, or nobody.
inline Record<Model::Child> GetActiveChild(const IUserProvider& users) {
    return std::dynamic_pointer_cast<const Model::Child>(users.GetActiveUser());
}

inline bool IsHiddenLevel(const Model::Child* child, const std::string& termId) {
    return child && child->hiddenLevels &&
           std::ranges::any_of(*child->hiddenLevels, [&](const auto& level) { return level->id == termId; });
}
