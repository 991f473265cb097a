/*
 * Turns the text of a link into an ActivationLink. Read brings the address into the form with our
 * scheme, splits its query into pairs and lets FromQuery pick the fields; only then does it look
 * for a book in the path. FromQuery also works alone, on pairs that somebody else has parsed, and
 * then checks no scheme. Nothing is kept between calls, and the web address and the key are taken
 * from the service settings each time. What is absent or can't be read comes out as an empty
 * optional or an empty string, not as an exception of this code.
 */
#include "app/links/ActivationLink.h"

#include "api/engine/ServiceSettings.h"
#include "base/Base64.h"
#include "base/Crypto.h"
#include "base/Logging.h"
#include "base/Replace.h"
#include "net/HttpAddress.h"

namespace {

constexpr std::string_view scheme = "lirrareading://";

// Tells a missing name from one with an empty value: the first gives nothing, the second "".
std::optional<std::string> Find(const ActivationLink::Pairs& query, std::string_view name) {
    const auto pair = query.find(name);
    return pair == query.end() ? std::nullopt : std::optional(pair->second);
}

// So that a value can be an address with a query of its own.
std::string EscapeLaterQuestionMarks(const std::string& link) {
    const auto first = link.find('?');
    return first == link.npos ? link
                              : link.substr(0, first + 1) + ReplaceAll(link.substr(first + 1), "?", "%3F");
}

std::string ReplaceWebAppByScheme(const std::string& link) {
    const std::string& webApp = ServiceSettings::Get().webAppAddress;
    if (webApp.empty() || !link.starts_with(webApp)) return link;
    const std::string rest = link.substr(webApp.size());
    if (rest.starts_with('/')) return std::string(scheme) + rest.substr(1);
    return rest.empty() || rest.starts_with('?') ? std::string(scheme) + rest : link;
}

// "12" of "book/12/more?query"
std::optional<std::string> ReadBookOfPath(std::string_view afterScheme) {
    constexpr std::string_view host = "book/";
    if (!afterScheme.starts_with(host)) return {};
    afterScheme.remove_prefix(host.size());
    return std::string(afterScheme.substr(0, afterScheme.find_first_of("/?#")));
}

// The parameter is unsigned because std::isalnum is undefined for negative values, which bytes
// beyond ASCII can have as plain char.
bool IsWordCharacter(unsigned char character) { return std::isalnum(character) || character == '_'; }

}  // namespace

bool ActivationLink::IsLink(std::string_view text) {
    const auto isOfScheme = [](unsigned char character) {
        return std::isalnum(character) || character == '+' || character == '-' || character == '.';
    };
    const auto end = std::ranges::find_if_not(text, isOfScheme);
    // The first character is read only after a colon was found, so empty text never gets that far.
    // It must be a letter, which also refuses text that begins with the colon.
    return end != text.end() && *end == ':' && std::isalpha(static_cast<unsigned char>(text[0]));
}

std::optional<ActivationLink> ActivationLink::Read(std::string link) {
    link = ReplaceWebAppByScheme(EscapeLaterQuestionMarks(link));
    LogInfo("Deeplink used url is: " + ForLog(link));
    if (!link.starts_with(scheme)) return {};
    Pairs query = ParseQueryString(link);
    // The value of "hq" is an escaped query of its own. It gets a "?" in front because the parser
    // skips everything before the first separator. As merge leaves existing names alone, the outer
    // pairs win.
    if (const auto inner = Find(query, "hq"))
        query.merge(ParseQueryString("?" + HttpAddress::Unescape(*inner)));
    ActivationLink result = FromQuery(query);
    if (!result.bookId) result.bookId = ReadBookOfPath(std::string_view(link).substr(scheme.size()));
    return result;
}

ActivationLink ActivationLink::FromQuery(const Pairs& query) {
    ActivationLink link{.returnUrl = Find(query, "returnUrl"), .ssoData = GetSSOData(query)};
    link.webLibraryToken = DecryptAESString(Find(query, "webLibraryToken").value_or(""));
    link.webLibraryUser = Find(query, "webLibraryUser").value_or("");
    link.studentCode = DecryptAESString(Find(query, "studentcode").value_or(""));
    // The first name with a value wins. An empty "book" leaves the id unset, so "bookId" still
    // gets its turn.
    for (const std::string name : {"book", "bookId"}) {
        const auto id = Find(query, name);
        if (!id || link.bookId) continue;
        LogInfo("book opend with " + name + " parameter");
        if (!id->empty()) link.bookId = id;
    }
    return link;
}

ActivationLink::Pairs ActivationLink::ParseQueryString(std::string_view address) {
    Pairs pairs;
    // Cut first, so that a "?" or "&" behind the "#" starts no pair.
    address = address.substr(0, address.find('#'));
    for (auto start = address.find_first_of("?&"); start != address.npos;
         start = address.find_first_of("?&")) {
        address.remove_prefix(start + 1);
        const std::string_view pair = address.substr(0, address.find_first_of("?&"));
        if (pair.empty() || !IsWordCharacter(pair[0])) continue;
        const auto nameEnd =
            std::ranges::find_if_not(pair, [](char each) { return IsWordCharacter(each) || each == '.'; });
        // Skips every "=" after the name, but keeps later ones: "a==b" gives "b", "a=b=c" gives
        // "b=c" and a bare "a" gives "". When a name comes twice, the last value stays.
        const auto value = std::find_if(nameEnd, pair.end(), [](char each) { return each != '='; });
        pairs[std::string(pair.begin(), nameEnd)] = std::string(value, pair.end());
    }
    return pairs;
}

std::optional<ActivationLink::SSOData> ActivationLink::GetSSOData(const Pairs& query) {
    using enum SSOData::Type;
    LogInfo("User SSO login started with parameters");
    if (const auto token = Find(query, "zovevovToken")) return SSOData{zovevovToken, *token, "zovevov"};
    // "clientid" names the provider only next to a "token"; otherwise "ssoId" has to. With token,
    // clientid and ssoId all present, clientid wins.
    const bool namesClient = query.contains("token") && query.contains("clientid");
    const auto provider = Find(query, namesClient ? "clientid" : "ssoId");
    if (!provider) return {};
    // The order decides when a link brings several: token, then clientToken, then clientCode.
    if (const auto token = Find(query, "token")) return SSOData{serverToken, *token, *provider};
    if (const auto token = Find(query, "clientToken")) return SSOData{clientToken, *token, *provider};
    if (const auto code = Find(query, "clientCode")) return SSOData{clientCode, *code, *provider};
    LogWarning("No SSO Data was found");
    return {};
}

std::string ActivationLink::DecryptAESString(std::string_view hex) {
    constexpr std::size_t keyLength = 16;
    const auto bytes = FromHex(hex);
    const auto key = FromBase64(ServiceSettings::Get().linkKey);
    // The key must decode to exactly 16 bytes, the key size of AES-128. A wrong key setting thus
    // looks to the caller like a link without the value.
    if (!bytes || !key || key->size() != keyLength) return "";
    std::string text = Crypto::Decrypt(*bytes, *key, Crypto::Mode::Blocks).value_or("");
    // Tokens and codes go into headers: a line break would begin another.
    const auto isPrintable = [](char character) { return character >= ' ' && character <= '~'; };
    return std::ranges::all_of(text, isPrintable) ? text : "";
}

std::string ActivationLink::ForLog(std::string_view link) {
    return std::string(link.substr(0, link.find_first_of("?&#")));
}
