#pragma once

#include <string>

// Parts of a web address.
namespace HttpAddress {

std::string GetScheme(const std::string& address);  // in lower case; "" for a relative address
bool IsWeb(const std::string& address);             // http or https
bool IsPrivate(const std::string& address);         // nobody can listen in: https, or this very machine
bool HasSameOrigin(const std::string& a, const std::string& b);  // scheme, host and port
// Scheme and host in lower case, blanks and letters outside ASCII escaped; "" for what is no web address.
std::string Normalize(const std::string& address);
std::string WithoutQuery(const std::string& address);
std::string Escape(const std::string& text);  // as one part of a path or one value of a query
std::string Unescape(const std::string& text);

}  // namespace HttpAddress
