/*
 * Compares digests, AES and Base64 with known results, and checks which input is refused.
 */
#include "engine/io/Crypto.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace engine::Crypto;

namespace {

TEST(Crypto, DigestsMatchThePublishedExamples) {
    EXPECT_EQ(Md5Hex({}), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Md5Hex("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(ToHex(HmacSha1("Jefe", "what do ya want for nothing?")), "effcdf6ae5eb2fa2d27416d5f184df9c259a7c79");
    EXPECT_EQ(ToHex(HmacSha1({}, {})), "fbdb1d1b18aa6c08324b7d64b71fb76370690e1d");
    // The second argument is the checksum so far, so the chained calls equal one over "123456789".
    // Empty input leaves it unchanged.
    EXPECT_EQ(Crc32({}, Crc32("6789", Crc32("12345"))), 0xCBF43926u);
}

TEST(Crypto, AesChainsBlocksAndPadsWithZerosOnly) {
    const std::string key = "0123456789abcdef", start = "fedcba9876543210";
    const std::string cipher = EncryptAes("seventeen letters", key, start).value();
    // 17 letters fill one block of 16 bytes and start a second, which gives 32 bytes or 64 digits.
    EXPECT_EQ(ToHex(cipher), "e7e4f94798ea1f79d5c9e731443a9b46cfe0e0bfdaef81127800bc3e469159ce");
    // Decrypting leaves the 15 zeros in place, so the caller must know the true length.
    EXPECT_EQ(DecryptAes(cipher, key, start).value(), "seventeen letters" + std::string(15, '\0'));
    // A full block gets no padding block after it.
    EXPECT_EQ(EncryptAes("seventeen letter", key, start).value(), cipher.substr(0, 16));
    EXPECT_EQ(EncryptAes("", key, start).value(), "");
    // 31 bytes are no whole number of blocks.
    EXPECT_FALSE(DecryptAes(cipher.substr(1), key, start));
    EXPECT_FALSE(EncryptAes("text", "short key", start));
}

TEST(Crypto, Base64GoesBothWaysAndReportsRubbish) {
    const std::pair<const char*, const char*> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"\xFB\xFF\xFE", "+//+"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text).value(), bytes);
    }
    EXPECT_EQ(FromBase64("Zm9v\r\nYg==\n").value(), "foob");
    // Among these are missing padding, text after the padding, and "-" from the alphabet for URLs.
    for (const char* text : {"Zg", "Z===", "====", "Zg==Zg==", "Zm-v", "Zmé"}) EXPECT_FALSE(FromBase64(text)) << text;
}

}
