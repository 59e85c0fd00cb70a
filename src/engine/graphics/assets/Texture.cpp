/*
 * Keeps the pixels of a texture in up to two forms: packed, as loaded, and unpacked, for changes
 * and for copying. Unpack() fills m_bytes when it is needed, and FreeBytes() empties it only while
 * the packed form can restore it. Write() changes the unpacked bytes, drops the packed form, which
 * no longer matches, and extends the range of rows that TakeChangedRows() hands out.
 */
#include "engine/graphics/assets/Texture.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/io/Compression.h"
#include <algorithm>
#include <bit>
#include <cstring>
#include <stdexcept>

namespace engine {
namespace {

struct BuiltInTextures {
    Ref<Texture> white;
};

std::string_view BytesOf(const Picture& picture) {
    return {reinterpret_cast<const char*>(picture.pixels.data()), std::span(picture.pixels).size_bytes()};
}

}

REGISTER_TYPE(Texture);
DOWNLOADABLE(Texture);

Result<Ref<Texture>> Texture::Decode(std::string_view bytes) {
    Result<Picture> picture = Picture::Decode(bytes);
    if (!picture) return Failure(picture.error());
    // Must happen before FromPicture(), which derives m_opaque from the pixels.
    for (Colour32& pixel : picture->pixels) pixel.a = 255;
    return FromPicture(*picture, {.repeats = false});
}

Result<Ref<Texture>> Texture::FromBytes(int width, int height, std::string_view bytes) {
    // Checked before the product below, in which a negative side would become a huge unsigned
    // number. A picture of 2 x 3 pixels needs exactly 24 bytes.
    const bool sizeFits = std::min(width, height) > 0 && std::max(width, height) <= Picture::largestSide;
    if (!sizeFits || bytes.size() != sizeof(Colour32) * width * height)
        return Failure(fmt::format("{} bytes are no picture of {} x {} pixels", bytes.size(), width, height));
    Picture picture = Picture::Filled(width, height);
    std::memcpy(picture.pixels.data(), bytes.data(), bytes.size());
    return FromPicture(picture, {.repeats = false});
}

Texture& Texture::FromPicture(const Picture& picture, Sampling sampling) {
    Texture& texture = Make<Texture>();
    texture.m_width = picture.width;
    texture.m_height = picture.height;
    texture.m_repeats = sampling.repeats;
    texture.m_smallerCopies = sampling.smallerCopies;
    texture.m_opaque = picture.IsOpaque();
    const std::string_view bytes = BytesOf(picture);
    texture.m_bytes.assign(bytes.begin(), bytes.end());
    return texture;
}

Texture& Texture::MakeCoverage(int width, int height) {
    Texture& texture = Make<Texture>();
    texture.m_width = width;
    texture.m_height = height;
    texture.m_repeats = false;
    texture.m_isCoverage = true;
    return texture;
}

Texture& Texture::White() {
    Ref<Texture>& white = Shared<BuiltInTextures>().white;
    if (!white) white = FromPicture(Picture::Filled(1, 1, ToColour32(Colours::white)), {});
    return *white;
}

Authored Texture::ToAuthored(const Picture& picture, Sampling sampling) {
    return Authored::Map({Authored::Text(std::to_string(picture.width), "width"),
                          Authored::Text(std::to_string(picture.height), "height"),
                          Authored::Text(sampling.repeats ? "true" : "false", "repeats"),
                          Authored::Text(std::to_string(sampling.smallerCopies), "smallerCopies"),
                          Authored::Text(picture.IsOpaque() ? "true" : "false", "opaque"),
                          Authored::Text(Compression::Pack(BytesOf(picture)), "packed")});
}

// Limits the texture's size, because downloaded content may ask for any size.
void Texture::OnCreate() {
    m_width = Clamp(m_width, 1, Picture::largestSide);
    m_height = Clamp(m_height, 1, Picture::largestSide);
    // The highest number of times that the largest allowed side can be halved before it reaches 1.
    // A limit of 4096, for example, would give 13 - 1 = 12.
    m_smallerCopies = Clamp(m_smallerCopies, 0, std::bit_width(unsigned(Picture::largestSide)) - 1);
}

void Texture::Write(int x, int y, int width, int height, std::span<const std::uint8_t> bytes) {
    if (width == 0 || height == 0) return;
    const std::size_t rowSize = std::size_t(width) * BytesPerPixel();
    // Comparing with m_width - x, instead of adding x to the width, can't overflow, because x is
    // known not to be negative by then.
    if (std::min({x, y, width, height}) < 0 || width > m_width - x || height > m_height - y ||
        bytes.size() < rowSize * height)
        throw std::out_of_range("the block does not fit the texture, or its bytes are too few");

    // Unpack before clearing m_packed: the pixels outside the block must keep their content.
    Unpack();
    m_packed.clear();
    m_opaque = false;
    for (int row = 0; row < height; ++row)
        std::memcpy(&m_bytes[(std::size_t(y + row) * m_width + x) * BytesPerPixel()], &bytes[row * rowSize], rowSize);
    // An end of 0 means that no rows are recorded. Otherwise one range covers both blocks and the
    // rows between them: 2 to 5, followed by a block of height 1 at y = 8, becomes 2 to 9. The end
    // is exclusive.
    m_changed = {m_changed.end > 0 ? std::min(m_changed.first, y) : y, std::max(m_changed.end, y + height)};
}

// The result points into m_bytes, so it must not be used after FreeBytes().
std::span<const std::uint8_t> Texture::Bytes() {
    Unpack();
    return m_bytes;
}

void Texture::FreeBytes() {
    if (!m_packed.empty()) m_bytes = {};
}

void Texture::Unpack() {
    if (!m_bytes.empty()) return;
    // The new bytes are 0, which is the initial content of a texture from MakeCoverage(). If
    // unpacking fails, the error is only logged and the caller goes on with whatever the buffer
    // holds.
    m_bytes.resize(ByteCount());
    if (!m_packed.empty() && !Compression::Unpack(m_packed, m_bytes)) LogError("{}: its picture is damaged", ToText());
}

}
