#pragma once

#include <string>

// Passwords and tokens are kept in forms that they can't be read from.
namespace Secrets {

std::string NewToken();
std::string Fingerprint(const std::string& token);

std::string PasswordDigest(const std::string& password);  // as clients send it
std::string Seal(const std::string& digest);
// For the demo's passwords, which anybody can look up: spares the time that is meant to slow down guessing.
std::string SealPublished(const std::string& digest);
bool Opens(const std::string& digest, const std::string& sealed);

}  // namespace Secrets
