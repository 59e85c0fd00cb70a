#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// Packs and unpacks bytes in the zlib format.
namespace engine::Compression {

std::string Pack(std::string_view bytes);
// Fills `bytes` with the unpacked data. Returns false if the data is damaged or doesn't fill `bytes` exactly.
bool Unpack(std::string_view packed, std::span<std::uint8_t> bytes);

}
