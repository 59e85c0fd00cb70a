/*
 * Wraps OpenSSL and libdeflate in functions that take and return byte strings. Both AES directions
 * run through RunAes, which checks the sizes and then works in place on its own copy of the data.
 * Input that a caller can get wrong comes back as a Failure, but a library call that fails on
 * valid input throws through Require.
 */
#include "engine/io/Crypto.h"
#include <algorithm>
#include <climits>
#include <fmt/format.h>
#include <libdeflate.h>
#include <memory>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace engine::Crypto {

namespace {

constexpr std::size_t blockSize = 16;

// Returns a pointer to the bytes. The pointer is never null, because null has a special meaning for OpenSSL and
// libdeflate.
const unsigned char* In(std::string_view bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.empty() ? "" : bytes.data());
}
// The text must already have its full size, because the libraries write through this pointer and
// can't enlarge it.
unsigned char* Out(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

// Throws if `worked` is false. Use this only for library calls with valid input: a failure then means that the
// installed library doesn't support `what`.
void Require(bool worked, const char* what) {
    if (!worked) throw std::runtime_error(fmt::format("The system offers no {}", what));
}

enum class Way { Decrypt, Encrypt };

Result<std::string> RunAes(Way way, std::string bytes, std::string_view key, std::string_view startVector) {
    if (key.size() != blockSize || startVector.size() != blockSize)
        return Failure("Key and start vector must have 16 bytes");
    // Padding is switched off below, so only whole blocks can be processed. The upper limit exists
    // because OpenSSL takes the length as an int.
    if (bytes.size() % blockSize != 0 || bytes.size() > INT_MAX)
        return Failure("The encrypted data has a wrong length");
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    int length = 0;
    // EVP_CipherUpdate alone is enough: without padding, whole blocks leave nothing behind for a
    // final call to output.
    Require(
        EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, In(key), In(startVector), way == Way::Encrypt) &&
            EVP_CIPHER_CTX_set_padding(context.get(), false) &&
            EVP_CipherUpdate(context.get(), Out(bytes), &length, Out(bytes), int(bytes.size())),
        "AES");
    return bytes;
}

bool IsBase64Digit(char digit) {
    return (digit >= 'A' && digit <= 'Z') || (digit >= 'a' && digit <= 'z') || (digit >= '0' && digit <= '9') ||
           digit == '+' || digit == '/';
}

}

Result<std::string> EncryptAes(std::string_view plain, std::string_view key, std::string_view startVector) {
    std::string padded(plain);
    // Rounds up to whole blocks, and resize adds the zeros: 17 bytes become (17 + 15) / 16 * 16 =
    // 32, while 16 stay 16 and an empty text stays empty.
    padded.resize((plain.size() + blockSize - 1) / blockSize * blockSize);
    return RunAes(Way::Encrypt, std::move(padded), key, startVector);
}

Result<std::string> DecryptAes(std::string_view cipher, std::string_view key, std::string_view startVector) {
    return RunAes(Way::Decrypt, std::string(cipher), key, startVector);
}

std::string Md5(std::string_view bytes) {
    std::string digest(16, '\0');
    Require(EVP_Digest(In(bytes), bytes.size(), Out(digest), nullptr, EVP_md5(), nullptr), "MD5");
    return digest;
}

std::string Md5Hex(std::string_view bytes) { return ToHex(Md5(bytes)); }

std::string HmacSha1(std::string_view key, std::string_view bytes) {
    std::string digest(20, '\0');
    Require(HMAC(EVP_sha1(), In(key), int(key.size()), In(bytes), bytes.size(), Out(digest), nullptr), "HMAC-SHA1");
    return digest;
}

std::uint32_t Crc32(std::string_view bytes, std::uint32_t before) {
    // In() matters for an empty piece: libdeflate returns 0 for a null pointer, which would lose
    // the checksum in `before`.
    return libdeflate_crc32(before, In(bytes), bytes.size());
}

std::string RandomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    // Compares with 1, because RAND_bytes can also report failure as -1, which would count as
    // true.
    Require(RAND_bytes(Out(bytes), int(count)) == 1, "random bytes");
    return bytes;
}

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // one more byte, because EVP_EncodeBlock appends a zero
    // The returned length leaves out the final zero. For 4 bytes, the buffer has (4 + 2) / 3 * 4 +
    // 1 = 9 characters and is cut to 8.
    text.resize(EVP_EncodeBlock(Out(text), In(bytes), int(bytes.size())));
    return text;
}

Result<std::string> FromBase64(std::string_view text) {
    std::string digits(text);
    std::erase_if(digits, [](char digit) { return std::string_view(" \t\r\n").contains(digit); });
    // Counts at most two "=" at the end. A third one falls into the part that is checked for
    // digits, so the text is refused.
    const std::size_t padding = digits.ends_with("==") ? 2 : digits.ends_with('=') ? 1 : 0;
    // Refuse "=" in the middle of the text: OpenSSL would accept it.
    if (digits.size() % 4 != 0 || !std::all_of(digits.begin(), digits.end() - padding, IsBase64Digit))
        return Failure("The text is no Base64");
    std::string bytes(digits.size() / 4 * 3, '\0');
    Require(EVP_DecodeBlock(Out(bytes), In(digits), int(digits.size())) >= 0, "Base64");
    // EVP_DecodeBlock decodes padding as zero bytes: "QQ==" gives 3 bytes, and removing 2 leaves
    // "A".
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string ToHex(std::string_view bytes) {
    // The bytes must be unsigned to be formatted as numbers from 00 to ff.
    return fmt::format("{:02x}", fmt::join(In(bytes), In(bytes) + bytes.size(), ""));
}

}
