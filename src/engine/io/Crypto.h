#pragma once
#include "engine/base/Result.h"
#include <cstdint>
#include <string>
#include <string_view>

// Ciphers, digests and checksums over bytes.
namespace engine::Crypto {

// Encrypts with AES-128 in CBC mode. `key` and `startVector` have 16 bytes. The text is filled up with zero bytes to a
// multiple of 16.
Result<std::string> EncryptAes(std::string_view plain, std::string_view key, std::string_view startVector);
// Decrypts the result of EncryptAes. Doesn't remove the zero bytes that EncryptAes has added at the end.
Result<std::string> DecryptAes(std::string_view cipher, std::string_view key, std::string_view startVector);

// Returns the MD5 hash as 16 bytes. To hash a text as ASCII, convert it with ToAscii first.
std::string Md5(std::string_view bytes);
// Returns the MD5 hash as 32 hexadecimal digits in lower case.
std::string Md5Hex(std::string_view bytes);
// Returns the authentication code as 20 bytes.
std::string HmacSha1(std::string_view key, std::string_view bytes);
// If the bytes come in pieces, pass the checksum of the earlier pieces as `before`.
std::uint32_t Crc32(std::string_view bytes, std::uint32_t before = 0);
// Returns random bytes from the operating system. They don't depend on the game's random seed.
std::string RandomBytes(std::size_t count);

// Uses the standard alphabet, with "=" as padding.
std::string ToBase64(std::string_view bytes);
// Ignores white space in the text.
Result<std::string> FromBase64(std::string_view text);
// Returns two digits per byte, in lower case.
std::string ToHex(std::string_view bytes);

}
