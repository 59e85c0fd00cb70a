#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// Bytes made small, in the format of zlib.
namespace engine::Compression {

std::string Pack(std::string_view bytes);
// False if they do not come to exactly this many.
bool Unpack(std::string_view packed, std::span<std::uint8_t> bytes);

}
