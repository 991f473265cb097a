#pragma once

#include "api/engine/AccountHandler.h"

// Sign-in with a school platform, on its page in the web view. The page's token becomes an activation link,
// and that signs in.
namespace ClasseraLoginHelper {

// Set by whoever has a web view: shows the page, and reports when it was closed.
extern std::function<void(const std::string& address, ErrorMessage)> openWebViewForClasseraLogin;
// Set by whoever opens activation links.
extern std::function<void(const std::string& link, AccountHandler::AccountCallback, ErrorMessage)>
    activeAppWithDeeplink;

void LoginWithClassera(const std::string& loginPage, AccountHandler::AccountCallback callback,
                       ErrorMessage errorCallback);

// Called with the token that the page's address holds once the user is signed in there.
void SendClasseraRequest(const std::string& token);

}  // namespace ClasseraLoginHelper
