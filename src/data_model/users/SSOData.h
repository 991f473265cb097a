#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// What an account may do that was signed in by another platform.
struct SSOData {
    std::optional<bool> isOfflineAvailable;
    std::optional<bool> isViewRestricted;
    std::optional<bool> isCloseButtonNeeded;
    std::optional<bool> isStayLoggedIn;

    void Describe(Fields& f) {
        f("isOfflineAvailable", isOfflineAvailable)("isViewRestricted", isViewRestricted);
        f("isCloseButtonNeeded", isCloseButtonNeeded)("isStayLoggedIn", isStayLoggedIn);
    }
};

}  // namespace Model
