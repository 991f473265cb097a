/*
 * Makes random tokens and turns passwords into sealed texts that can be checked later. A password
 * goes through PasswordDigest, then Seal or SealPublished stretches the digest with a fresh salt,
 * and Opens repeats that with the salt it finds in the sealed text. Such a text has 32 characters
 * of salt and 64 of key, 96 in all.
 */
#include "store/Secrets.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <stdexcept>

namespace {

// The sealed text doesn't record this number: after a change, Opens would refuse what Seal made
// before.
constexpr int rounds = 20000;
constexpr char publishedMark = '!';
constexpr std::size_t saltLength = 32;  // as text

std::string ToHex(const unsigned char* bytes, std::size_t length) {
    std::string text;
    for (std::size_t i = 0; i < length; ++i) {
        text += "0123456789abcdef"[bytes[i] >> 4];
        text += "0123456789abcdef"[bytes[i] & 15];
    }
    return text;
}

std::string Digest(const std::string& text, const EVP_MD* kind) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> bytes;
    unsigned length = 0;
    if (!EVP_Digest(text.data(), text.size(), bytes.data(), &length, kind, nullptr)) {
        throw std::runtime_error("no digest");
    }
    return ToHex(bytes.data(), length);
}

std::string Random(std::size_t length) {
    std::string bytes(length, '\0');
    auto* data = reinterpret_cast<unsigned char*>(bytes.data());
    if (RAND_bytes(data, static_cast<int>(length)) != 1) throw std::runtime_error("no random bytes");
    return ToHex(data, length);
}

std::string Stretch(const std::string& digest, const std::string& salt, int count) {
    std::array<unsigned char, 32> key;
    PKCS5_PBKDF2_HMAC(digest.data(), static_cast<int>(digest.size()),
                      reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()),
                      count, EVP_sha256(), static_cast<int>(key.size()), key.data());
    return ToHex(key.data(), key.size());
}

}  // namespace

std::string Secrets::NewToken() { return Random(32); }
// Without a salt the same token always gives the same text, so a token can be looked up by it.
std::string Secrets::Fingerprint(const std::string& token) { return Digest(token, EVP_sha256()); }
std::string Secrets::PasswordDigest(const std::string& password) { return Digest(password, EVP_md5()); }

std::string Secrets::Seal(const std::string& digest) {
    const std::string salt = Random(saltLength / 2);
    return salt + Stretch(digest, salt, rounds);
}

std::string Secrets::SealPublished(const std::string& digest) {
    // The mark replaces the first of the 32 hex digits. It is no hex digit itself, so Opens can
    // tell these texts from those of Seal.
    const std::string salt = publishedMark + Random(saltLength / 2).substr(1);
    return salt + Stretch(digest, salt, 1);
}

bool Secrets::Opens(const std::string& digest, const std::string& sealed) {
    // Also keeps sealed[0] below from being read in an empty text.
    if (sealed.size() <= saltLength) return false;
    const std::string key =
        Stretch(digest, sealed.substr(0, saltLength), sealed[0] == publishedMark ? 1 : rounds);
    // The length is compared first, since CRYPTO_memcmp reads key.size() bytes. Its time doesn't
    // depend on where the two differ.
    return sealed.size() == saltLength + key.size() &&
           CRYPTO_memcmp(key.data(), sealed.data() + saltLength, key.size()) == 0;
}
