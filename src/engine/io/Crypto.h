#pragma once
#include "engine/base/Result.h"
#include <cstdint>
#include <string>
#include <string_view>

// Ciphers, digests and checksums over bytes.
namespace engine::Crypto {

// AES-128 in CBC mode; key and start vector have 16 bytes. Encrypting fills up with zero bytes to a multiple of 16,
// and decrypting leaves them on.
Result<std::string> EncryptAes(std::string_view plain, std::string_view key, std::string_view startVector);
Result<std::string> DecryptAes(std::string_view cipher, std::string_view key, std::string_view startVector);

// 16 bytes; the same as 32 hexadecimal digits in lower case. For a digest over ASCII, pass the text through ToAscii.
std::string Md5(std::string_view bytes);
std::string Md5Hex(std::string_view bytes);
// 20 bytes.
std::string HmacSha1(std::string_view key, std::string_view bytes);
// Bytes that come in pieces: pass the checksum of those before.
std::uint32_t Crc32(std::string_view bytes, std::uint32_t before = 0);
// From the system's source: no seed repeats them.
std::string RandomBytes(std::size_t count);

// The standard alphabet, padded with "=". Decoding skips white space.
std::string ToBase64(std::string_view bytes);
Result<std::string> FromBase64(std::string_view text);
// Two digits a byte, in lower case.
std::string ToHex(std::string_view bytes);

}
