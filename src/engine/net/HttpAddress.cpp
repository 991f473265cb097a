/*
 * Takes web addresses apart, compares and cleans them, mostly with libcurl's URL parser. `Parser`
 * owns one parsed address for the length of a call, and nothing is kept between calls. `Normalize`
 * escapes before it parses, since its result is built from the parsed parts. Failures show as an
 * empty string or false, not as exceptions of their own.
 */
#include "net/HttpAddress.h"

#include <curl/curl.h>

#include <algorithm>
#include <cstring>
#include <memory>

#include "base/Words.h"

namespace {

std::string ToLowerAscii(std::string text) {
    // `tolower` is undefined for negative values, hence the unsigned char.
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

class Parser {
public:
    explicit Parser(const std::string& address) : mParts(curl_url(), curl_url_cleanup) {
        // The flag lets schemes through that libcurl can't transfer, so their parts can be read,
        // too.
        mIsValid =
            curl_url_set(mParts.get(), CURLUPART_URL, address.c_str(), CURLU_NON_SUPPORT_SCHEME) == CURLUE_OK;
    }

    bool IsValid() const { return mIsValid; }
    void Set(CURLUPart part, const std::string& text) { curl_url_set(mParts.get(), part, text.c_str(), 0); }
    void Clear(CURLUPart part) { curl_url_set(mParts.get(), part, nullptr, 0); }
    // A part that is absent gives "", just like an empty one. The text belongs to libcurl's
    // allocator and is copied before it is freed.
    std::string Get(CURLUPart part, unsigned flags = 0) const {
        char* text = nullptr;
        if (curl_url_get(mParts.get(), part, &text, flags) != CURLUE_OK) return "";
        const std::string result = text;
        curl_free(text);
        return result;
    }

private:
    std::unique_ptr<CURLU, void (*)(CURLU*)> mParts;
    bool mIsValid = false;
};

}  // namespace

std::string HttpAddress::GetScheme(const std::string& address) {
    // A colon counts only before any slash, question mark or hash: "HTTPS:" gives "https", but
    // "img/a:b" is relative and gives "".
    const std::size_t end = address.find_first_of(":/?#");
    if (end == std::string::npos || address[end] != ':') return "";
    return ToLowerAscii(address.substr(0, end));
}

bool HttpAddress::IsWeb(const std::string& address) {
    const std::string scheme = GetScheme(address);
    return scheme == "http" || scheme == "https";
}

bool HttpAddress::IsPrivate(const std::string& address) {
    const Parser parser(address);
    const std::string host = parser.Get(CURLUPART_HOST);
    return GetScheme(address) == "https" || host == "127.0.0.1" || host == "localhost" || host == "[::1]";
}

bool HttpAddress::HasSameOrigin(const std::string& a, const std::string& b) {
    const Parser first(a);
    const Parser second(b);
    for (CURLUPart part : {CURLUPART_SCHEME, CURLUPART_HOST, CURLUPART_PORT}) {
        // With the default port filled in, https without a port equals https with port 443.
        if (first.Get(part, CURLU_DEFAULT_PORT) != second.Get(part, CURLU_DEFAULT_PORT)) return false;
    }
    // Two addresses that can't be parsed have equal, empty parts and would pass the loop.
    return first.IsValid() && second.IsValid();
}

std::string HttpAddress::Normalize(const std::string& address) {
    std::string escaped;
    for (const char c : TrimBlanks(address)) {
        // A percent sign is plain, so "%20" stays as it is while a blank becomes "%20". Bytes
        // outside ASCII fail one of the two comparisons whether char is signed or not, and are
        // escaped one by one.
        const bool isPlain = c > ' ' && c < 0x7F && !std::strchr("\"<>^`{|}", c);
        escaped += isPlain ? std::string(1, c) : Escape(std::string(1, c));
    }
    Parser parser(escaped);
    if (!parser.IsValid() || !IsWeb(escaped)) return "";
    parser.Set(CURLUPART_HOST, ToLowerAscii(parser.Get(CURLUPART_HOST)));
    // Leaves out a port that the scheme implies, so both spellings become the same text.
    return parser.Get(CURLUPART_URL, CURLU_NO_DEFAULT_PORT);
}

std::string HttpAddress::WithoutQuery(const std::string& address) {
    Parser parser(address);
    if (!parser.IsValid()) return address.substr(0, address.find_first_of("?#@"));
    // User and password go as well as the query and the fragment.
    for (CURLUPart part : {CURLUPART_QUERY, CURLUPART_FRAGMENT, CURLUPART_USER, CURLUPART_PASSWORD}) {
        parser.Clear(part);
    }
    return parser.Get(CURLUPART_URL);
}

std::string HttpAddress::Escape(const std::string& text) {
    const std::unique_ptr<char, void (*)(void*)> escaped(
        curl_easy_escape(nullptr, text.c_str(), static_cast<int>(text.size())), curl_free);
    return escaped ? escaped.get() : "";
}

std::string HttpAddress::Unescape(const std::string& text) {
    int size = 0;
    const std::unique_ptr<char, void (*)(void*)> plain(
        curl_easy_unescape(nullptr, text.c_str(), static_cast<int>(text.size()), &size), curl_free);
    // The size is needed because "%00" becomes a zero byte, at which a plain C string would end.
    return plain ? std::string(plain.get(), static_cast<std::size_t>(size)) : "";
}
