#pragma once

#include "api/engine/AccountHandler.h"

// Sign in with Apple, on Apple's page in the web view. Apple tells the server, and the program asks the
// server.
namespace OAuthLoginHelper {

// Set by whoever has a web view: shows the page, and reports when it was closed.
extern std::function<void(const std::string& address, ErrorMessage)> openWebViewForAppleLogin;
// While it is, a return to the program ends nothing: one may just have looked up a password.
inline bool isPageOpen = false;

void LoginStandaloneApple(AccountHandler::AccountCallback callback, ErrorMessage errorCallback);

// Asks the server who has signed in. Called when the page has gone on, and once when the program is back in
// front.
void SendRequestApple();

}  // namespace OAuthLoginHelper
