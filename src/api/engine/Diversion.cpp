/*
 * Decides which request goes out in place of a REST call whose path is on the exceptions list.
 * Find gives nothing for other paths; for the rest Choose tries the two WordPress forms and falls
 * back to a form post, pairing the request with a function for its answer.
 */
#include "api/engine/Diversion.h"

#include "api/engine/APIRequestHandler.h"
#include "api/engine/AccountHandler.h"
#include "api/engine/ServiceSettings.h"
#include "api/engine/WordPressApi.h"
#include "base/EnumText.h"
#include "base/Unicode.h"

template <>
struct EnumNames<RequestType> {
    static constexpr std::array names{"GET", "POST", "PUT", "DELETE", "LOGIN"};
};

namespace {

bool Has(const std::vector<std::string>& paths, const std::string& path) {
    return std::ranges::find(paths, path) != paths.end();
}

// The list is compared exactly, the other tests ignore case. "Child/12" matches, while "children"
// doesn't, for want of the slash.
bool IsOfApp(const std::string& path) {
    const std::string lower = Unicode::ToLower(path);
    return Has(APIRequestHandler::wordpressPaths2, path) ||
           lower.find("notifications") != std::string::npos ||
           lower.find("bookuserdata") != std::string::npos || lower.starts_with("child/");
}

HttpRequest WithToken(HttpRequest http) {
    const Model::Text& token = AccountHandler::GetAccessToken();
    if (token) http.headers.emplace_back("Authorization", "Basic " + *token);
    return http;
}

HttpRequest MakeForm(const APIRequest& request) {
    HttpRequest http{.method = HttpRequest::Method::Post, .address = ServiceSettings::Get().diversionAddress};
    // The call is sent as a POST whatever its type; the real method travels in "type", and the
    // path "books" becomes "/books".
    http.form = {{.name = "body", .content = request.body},
                 {.name = "type", .content = GetEnumText(request.type)},
                 {.name = "path", .content = "/" + request.path}};
    return request.needsToken ? WithToken(std::move(http)) : http;
}

Diversion Choose(const APIRequest& request) {
    // This list is asked first, so a path that also passes IsOfApp is still handled here.
    if (Has(APIRequestHandler::wordpressPaths, request.path)) {
        return {WithToken(WordPressApi::MakeRequest(request)), WordPressApi::Normalise, true};
    }
    if (IsOfApp(request.path)) {
        return {WithToken(WordPressApi::MakeRequestUniq(request)), WordPressApi::Normalise, true};
    }
    return {MakeForm(request), [](std::string answer) { return answer; }};
}

}  // namespace

std::optional<Diversion> Diversion::Find(const APIRequest& request) {
    if (!Has(APIRequestHandler::exceptions, request.path)) return {};
    Diversion diversion = Choose(request);
    // Set after the choice, so that the limit of 90 seconds holds whichever branch built the
    // request.
    diversion.http.isPrivate = true;
    diversion.http.timeLimit = APIRequestHandler::TIMEOUT;
    return diversion;
}
