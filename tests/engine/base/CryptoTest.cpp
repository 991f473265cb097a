/*
 * Checks Base64, hex, MD5 and the two encryption modes against fixed results and by converting
 * back. Malformed input to a decoding function gives an empty result, while a key of the wrong
 * length throws.
 */
#include "base/Crypto.h"

#include <gtest/gtest.h>

#include "base/Base64.h"

namespace {

const std::string key = "0123456789abcdef0123456789ABCDEF";

TEST(Base64, ConvertsBothWays) {
    // The inputs cover all three remainders of a length divided by 3, with two, one and no padding
    // signs, and the last pair needs both + and /.
    for (auto [bytes, text] :
         {std::pair{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFB\xFF~", "+/9+"}}) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    for (const char* text : {"Zg=", "Z===", "Zg==Zg==", "Zm9\n", "{\"a\":1}}"})
        EXPECT_FALSE(FromBase64(text)) << text;

    EXPECT_EQ(ToHex("\x01\xAF"), "01af");
    EXPECT_EQ(FromHex("01aF"), "\x01\xAF");
    // An odd count of digits is refused, and g and the backtick are the characters right next to
    // the range a to f.
    for (const char* text : {"1", "0g", "0`"}) EXPECT_FALSE(FromHex(text)) << text;
}

// The expected values are those of the openssl command.
TEST(Crypto, MatchesOtherImplementations) {
    EXPECT_EQ(ToHex(Crypto::GetMd5("")), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(ToBase64(Crypto::Encrypt("{\"id\":\"7\"}", key, Crypto::Mode::Chained)),
              "Fxx/XM00dFoRvZiJtlMjNQ==");
    EXPECT_EQ(ToHex(Crypto::Encrypt("token", key.substr(0, 16), Crypto::Mode::Blocks)),
              "476b9ef7ad78df7ea9188ebf0aaf0fe8");
}

TEST(Crypto, DecryptsOnlyWhatWasEncryptedWithTheKey) {
    // The sizes lie around the block of 16 bytes. Without its first byte the secret is no longer
    // made of whole blocks and has to be refused.
    for (const std::size_t size : {0, 15, 16, 100'000}) {
        const std::string bytes(size, 'x');
        const std::string secret = Crypto::Encrypt(bytes, key, Crypto::Mode::Chained);
        EXPECT_EQ(Crypto::Decrypt(secret, key, Crypto::Mode::Chained), bytes);
        EXPECT_FALSE(Crypto::Decrypt(secret.substr(1), key, Crypto::Mode::Chained));
    }
    // Even empty content encrypts to something, as the size 0 above shows, so an empty secret
    // can't be genuine.
    EXPECT_FALSE(Crypto::Decrypt("", key, Crypto::Mode::Chained));
    EXPECT_THROW(Crypto::Encrypt("", "short", Crypto::Mode::Blocks), std::invalid_argument);
}

}  // namespace
