/*
 * Begins a single sign-on, for the whole program or for one book. The four methods of
 * AccountEndpoint differ only in whether the secret is a client code or a client token and in
 * whether a book is named. They pack their arguments into a Start, and the local Send makes the
 * request from it. What comes back goes to `callback` as text.
 */
#include "api/account/AccountEndpoint.h"
#include "api/account/SignInRequests.h"
#include "api/engine/APIRequestHandler.h"
#include "base/Unicode.h"
#include "net/HttpAddress.h"

namespace {

// Filled by position in the methods below. All fields are strings, so a swapped pair would still
// compile: keep their order in step with those calls.
struct Start {
    std::string ssoId;
    std::string key;  // "code" or "token"
    std::string secret;
    std::string returnUrl;
    std::string testServer;
    std::string bookId;  // "" for the whole program
};

// The server answers by leading to an activation link.
void Send(const IAccountEndpoint::TextCallback& callback, const ErrorMessage& errorCallback,
          const Start& start) {
    // Captures by reference, and `start` is a temporary of the calling method, so this has to run
    // before Send returns.
    SignInRequests::Send(errorCallback, [&](APIRequest& request) {
        // Sign-on "s1" with code "x" gives the path sso/app/login/s1 and the query code=x. With
        // book "42" the path is sso/book/42/login/s1.
        const std::string place =
            start.bookId.empty() ? "app/login/" : "book/" + HttpAddress::Escape(start.bookId) + "/login/";
        SignInRequests::SetServer(request, start.ssoId, start.testServer);
        request.MIDDLE = APIRequestHandler::OAUTH;
        request.path = "sso/" + place + HttpAddress::Escape(start.ssoId);
        request.query = start.key + "=" + HttpAddress::Escape(start.secret);
        // A return address of nothing but blanks counts as none. Any other goes out untrimmed.
        if (!Unicode::Trim(start.returnUrl).empty()) {
            request.query += "&returnUrl=" + HttpAddress::Escape(start.returnUrl);
        }
        request.isRedirectUrlCatch = true;
        request.apiCallback = callback;
    });
}

}  // namespace

void AccountEndpoint::StartSSOLoginProcessWithClientCode(TextCallback callback, ErrorMessage errorCallback,
                                                         const std::string& ssoId,
                                                         const std::string& ssoClientCode,
                                                         const std::string& returnUrl,
                                                         const std::string& testServer) {
    // Without a sixth value bookId stays empty, which picks the path of the whole program.
    Send(callback, errorCallback, {ssoId, "code", ssoClientCode, returnUrl, testServer});
}

void AccountEndpoint::StartSSOLoginProcessWithClientToken(TextCallback callback, ErrorMessage errorCallback,
                                                          const std::string& ssoId,
                                                          const std::string& ssoClientToken,
                                                          const std::string& returnUrl,
                                                          const std::string& testServer) {
    Send(callback, errorCallback, {ssoId, "token", ssoClientToken, returnUrl, testServer});
}

void AccountEndpoint::StartSSOBookLoginProcessWithClientCode(
    TextCallback callback, ErrorMessage errorCallback, const std::string& bookId, const std::string& ssoId,
    const std::string& ssoClientCode, const std::string& returnUrl, const std::string& testServer) {
    Send(callback, errorCallback, {ssoId, "code", ssoClientCode, returnUrl, testServer, bookId});
}

void AccountEndpoint::StartSSOBookLoginProcessWithClientToken(
    TextCallback callback, ErrorMessage errorCallback, const std::string& bookId, const std::string& ssoId,
    const std::string& ssoClientToken, const std::string& returnUrl, const std::string& testServer) {
    Send(callback, errorCallback, {ssoId, "token", ssoClientToken, returnUrl, testServer, bookId});
}
