#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Crypto {

enum class Mode {
    Chained,  // CBC, with a vector of zeros
    Blocks,   // ECB
};

// AES with PKCS#7 padding; a key of 16 bytes for AES-128, of 32 for AES-256. Other keys throw.
std::string Encrypt(std::string_view bytes, std::string_view key, Mode mode);
// Nothing when the bytes were not encrypted with that key. Works in the memory that it is given.
std::optional<std::string> Decrypt(std::string bytes, std::string_view key, Mode mode);

std::string GetMd5(std::string_view bytes);  // 16 bytes
std::string GetRandomBytes(int count);       // that nobody can guess

}  // namespace Crypto
