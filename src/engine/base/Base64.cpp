/*
 * Turns bytes into Base64 through OpenSSL and into hexadecimal by hand, and back. Both readers
 * give up at the first piece of the wrong form, so a caller gets the whole result or nothing.
 */
#include "base/Base64.h"

#include <openssl/evp.h>

#include <algorithm>

namespace {

unsigned char* AsBytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* AsBytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

int HexValue(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    // Setting bit 32 turns a capital into its small letter: 'A' is 65 and becomes 97.
    const char lower = static_cast<char>(digit | 32);
    return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : -1;
}

}  // namespace

std::string ToBase64(std::string_view bytes) {
    // Every three bytes begun take four characters: 4 bytes need (4 + 2) / 3 * 4 = 8. The zero
    // that OpenSSL writes behind them falls on the string's own terminator.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(AsBytes(text), AsBytes(bytes), static_cast<int>(bytes.size()));
    return text;
}

std::optional<std::string> FromBase64(std::string text) {
    // OpenSSL would take padding anywhere, and whitespace at either end.
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    // "QQ==" passes, as its first '=' is at 4 - 2; "Q=Q=" fails, with one at 1, before 4 - 1.
    // Without any, find gives the largest number.
    if (text.size() % 4 != 0 || text.find('=') < text.size() - padding) return {};
    unsigned char bytes[3 << 10];
    std::size_t length = 0;
    // 4096 characters become 3072 bytes, so writing stays behind reading in the shared memory.
    for (std::size_t first = 0; first < text.size(); first += 4 << 10) {
        const auto part = std::string_view(text).substr(first, 4 << 10);
        const int size = EVP_DecodeBlock(bytes, AsBytes(part), static_cast<int>(part.size()));
        if (size != static_cast<int>(part.size() / 4 * 3)) return {};
        std::copy_n(bytes, size, AsBytes(text) + length);
        length += static_cast<std::size_t>(size);
    }
    // OpenSSL counts padding as zero bytes: "QQ==" gives 3, of which 1 is kept.
    text.resize(length - padding);
    return text;
}

std::string ToHex(std::string_view bytes) {
    std::string text;
    for (const char byte : bytes) {
        // A char may be negative; the mask removes the copies of its sign.
        text += "0123456789abcdef"[byte >> 4 & 15];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::optional<std::string> FromHex(std::string_view text) {
    if (text.size() % 2 != 0) return {};
    std::string bytes;
    for (std::size_t i = 0; i < text.size(); i += 2) {
        const int high = HexValue(text[i]);
        const int low = HexValue(text[i + 1]);
        if (high < 0 || low < 0) return {};
        bytes += static_cast<char>(high * 16 + low);
    }
    return bytes;
}
