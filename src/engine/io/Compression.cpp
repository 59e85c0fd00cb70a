/*
 * Packs and unpacks whole buffers with libdeflate, using a new tool for each call.
 */
#include "engine/io/Compression.h"
#include <libdeflate.h>
#include <memory>
#include <new>

namespace engine::Compression {
namespace {

// Turns a null result of the allocation into an exception, so callers needn't check the pointer.
template <class Tool> std::unique_ptr<Tool, void (*)(Tool*)> Owned(Tool* tool, void (*free)(Tool*)) {
    if (!tool) throw std::bad_alloc();
    return {tool, free};
}

}

std::string Pack(std::string_view bytes) {
    constexpr int level = 9; // compression level; packing with level 10 takes four times as long
    const auto compressor = Owned(libdeflate_alloc_compressor(level), &libdeflate_free_compressor);
    // Reserves the worst-case size, so the packed data always fits. The next step cuts the text to
    // the real size.
    std::string packed(libdeflate_zlib_compress_bound(compressor.get(), bytes.size()), '\0');
    packed.resize(libdeflate_zlib_compress(compressor.get(), bytes.data(), bytes.size(), packed.data(), packed.size()));
    return packed;
}

bool Unpack(std::string_view packed, std::span<std::uint8_t> bytes) {
    const auto decompressor = Owned(libdeflate_alloc_decompressor(), &libdeflate_free_decompressor);
    // Without a pointer for the actual size, libdeflate reports output that is too short as an
    // error.
    return libdeflate_zlib_decompress(decompressor.get(), packed.data(), packed.size(), bytes.data(), bytes.size(),
                                      nullptr) == LIBDEFLATE_SUCCESS;
}

}
