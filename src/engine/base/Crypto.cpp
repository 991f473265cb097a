/*
 * Runs AES, MD5 and random bytes through OpenSSL. Encrypt and Decrypt share Convert, which works
 * in place in a string of its own and gives nothing when a step fails. Encrypt makes an exception
 * of that, while Decrypt passes it on as an ordinary outcome.
 */
#include "base/Crypto.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

namespace {

constexpr std::size_t blockSize = 16;

// Throws for any other key size, so even Decrypt throws then instead of giving nothing.
const EVP_CIPHER* GetCipher(std::size_t keySize, Crypto::Mode mode) {
    const bool isChained = mode == Crypto::Mode::Chained;
    if (keySize == 16) return isChained ? EVP_aes_128_cbc() : EVP_aes_128_ecb();
    if (keySize == 32) return isChained ? EVP_aes_256_cbc() : EVP_aes_256_ecb();
    throw std::invalid_argument("a key must have 16 or 32 bytes");
}

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::optional<std::string> Convert(std::string bytes, std::string_view key, Crypto::Mode mode,
                                   bool isEncrypting) {
    constexpr unsigned char vector[blockSize] = {};
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    // Taken before the string grows, or the added zeros would be encrypted as well.
    const int size = static_cast<int>(bytes.size());
    // Padding adds 1 to 16 bytes: 5 bytes become 16, and 16 become 32.
    if (isEncrypting) bytes.append(blockSize, '\0');  // room for the padding
    int length = 0;
    int rest = 0;
    // The steps run in this order and stop at the first failure. The final one writes behind the
    // `length` bytes that the update has produced.
    const bool isDone = EVP_CipherInit_ex(context.get(), GetCipher(key.size(), mode), nullptr, Bytes(key),
                                          vector, isEncrypting) &&
                        EVP_CipherUpdate(context.get(), Bytes(bytes), &length, Bytes(bytes), size) &&
                        EVP_CipherFinal_ex(context.get(), Bytes(bytes) + length, &rest);
    if (!isDone) return {};
    // Cuts off unused room after encrypting and the padding after decrypting: 32 bytes that held
    // 17 shrink to 17.
    bytes.resize(static_cast<std::size_t>(length + rest));
    return bytes;
}

}  // namespace

std::string Crypto::Encrypt(std::string_view bytes, std::string_view key, Mode mode) {
    std::string copy;
    // Room for the padding too, so that the append in Convert needs no new memory.
    copy.reserve(bytes.size() + blockSize);
    auto result = Convert(std::move(copy += bytes), key, mode, true);
    if (!result) throw std::runtime_error("encryption failed");
    return std::move(*result);
}

std::optional<std::string> Crypto::Decrypt(std::string bytes, std::string_view key, Mode mode) {
    return Convert(std::move(bytes), key, mode, false);
}

std::string Crypto::GetMd5(std::string_view bytes) {
    std::string digest(16, '\0');
    if (!EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), nullptr, EVP_md5(), nullptr)) {
        throw std::runtime_error("MD5 is not available");
    }
    return digest;
}

std::string Crypto::GetRandomBytes(int count) {
    // A negative count becomes a huge size, for which the string throws.
    std::string bytes(static_cast<std::size_t>(count), '\0');
    // Failure may be 0 or negative, so only 1 counts as success.
    if (RAND_bytes(Bytes(bytes), count) != 1) throw std::runtime_error("random bytes are not available");
    return bytes;
}
