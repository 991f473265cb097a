/*
 * Replaces secret values in a text by "***". They are gathered first from the request, the
 * settings and the signed-in account, then searched for one after another.
 */
#include "api/engine/Secrets.h"

#include "api/engine/AccountHandler.h"
#include "api/engine/ServiceSettings.h"
#include "base/Json.h"
#include "base/Replace.h"

namespace {

// Shorter ones stand in every text.
constexpr std::size_t shortestSecret = 4;

std::vector<std::string> FindTexts(const std::string& body) {
    std::vector<std::string> texts;
    // Only texts at the top level count: {"a":"wxyz","n":5} gives just wxyz.
    for (const auto& [name, value] : Json::Read<OrderedMap<std::string, JsonText>>(body)) {
        if (value.text.starts_with('"')) texts.push_back(Json::Read<std::string>(value.text));
    }
    return texts;
}

}  // namespace

std::string Secrets::Hide(std::string text, const APIRequest& request) {
    std::vector<std::string> secrets;
    // A login's body counts as secret even when the request isn't marked so.
    if (request.hasSecret || request.type == RequestType::LOGIN) secrets = FindTexts(request.body);
    secrets.push_back(request.customToken);
    secrets.push_back(ServiceSettings::Get().clientSecret);
    // A missing token becomes an empty text, which the length check below passes over.
    secrets.push_back(AccountHandler::GetAccessToken().value_or(""));
    secrets.push_back(AccountHandler::GetRefreshToken().value_or(""));
    for (const std::string& secret : secrets) {
        if (secret.size() < shortestSecret) continue;
        text = ReplaceAll(text, secret, "***");
        text = ReplaceAll(text, ReplaceAll(secret, "/", "\\/"), "***");  // as many servers write it
    }
    return text;
}
