#include "engine/io/Compression.h"
#include <stdexcept>
#include <zlib.h>

namespace engine::Compression {

std::string Pack(std::string_view bytes) {
    uLongf size = compressBound(bytes.size());
    std::string packed(size, '\0');
    const int outcome = compress2(reinterpret_cast<Bytef*>(packed.data()), &size,
                                  reinterpret_cast<const Bytef*>(bytes.data()), bytes.size(), Z_BEST_COMPRESSION);
    if (outcome != Z_OK) throw std::runtime_error("there is not enough memory to pack the bytes");
    packed.resize(size);
    return packed;
}

bool Unpack(std::string_view packed, std::span<std::uint8_t> bytes) {
    uLongf size = bytes.size();
    return uncompress(bytes.data(), &size, reinterpret_cast<const Bytef*>(packed.data()), packed.size()) == Z_OK &&
           size == bytes.size();
}

}
