#pragma once

#include <string>

// What the last activation link has left behind for the screens.
namespace LinkState {

inline std::string returnUrl;  // opened when the user leaves the app
inline bool isUserRestrictedToBookView = false;

}  // namespace LinkState
