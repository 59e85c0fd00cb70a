#pragma once
#include "engine/base/Asset.h"
#include "engine/base/Authored.h"
#include "engine/base/Result.h"
#include "engine/graphics/assets/Picture.h"
#include <span>

namespace engine {

// An image for drawing. It is unpacked and copied to the graphics card only when it is first drawn.
// A texture that is created in code must be destroyed by its creator.
class Texture : public Asset {
public:
    struct Sampling {
        bool repeats = true;
        int smallerCopies = 0; // number of mipmaps, each half the size of the one before
    };
    struct Rows {
        int first = 0, end = 0;
    };

    // Reads a PNG or JPEG file and makes it opaque.
    static Result<Ref<Texture>> Decode(std::string_view bytes);
    // Takes 4 bytes per pixel (red, green, blue, alpha), with the bottom row first.
    static Result<Ref<Texture>> FromBytes(int width, int height, std::string_view bytes);
    static Texture& FromPicture(const Picture& picture, Sampling sampling);
    // Creates an empty texture for glyphs. It stores only the alpha of each pixel, in 1 byte. Shaders see the pixels as
    // white.
    static Texture& MakeCoverage(int width, int height);
    static Texture& White(); // one white pixel; shared by all
    // Converts the picture to the form in which a Texture asset is stored. Used by the content builder.
    static Authored ToAuthored(const Picture& picture, Sampling sampling);

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    Vector2 Size() const { return {m_width, m_height}; }
    std::int64_t ByteCount() const { return std::int64_t(m_width) * m_height * BytesPerPixel(); } // when unpacked
    bool IsCoverage() const { return m_isCoverage; }
    Sampling GetSampling() const { return {m_repeats, m_smallerCopies}; }
    bool IsOpaque() const { return m_opaque; } // false if a pixel is transparent, or may have become so

    // Replaces a rectangle of pixels. The bytes hold its rows without gaps, the bottom row first. Throws if the
    // rectangle is not inside the texture.
    void Write(int x, int y, int width, int height, std::span<const std::uint8_t> bytes);
    std::span<const std::uint8_t> Bytes();
    bool IsPacked() const { return !m_packed.empty(); }
    void FreeBytes(); // frees the unpacked pixels, if the packed ones are still there
    // Returns the rows written since the last call. Used to update the copy on the graphics card.
    Rows TakeChangedRows() { return std::exchange(m_changed, {}); }

protected:
    void OnCreate() override;

private:
    int BytesPerPixel() const { return m_isCoverage ? 1 : 4; }
    void Unpack();

    int m_width = 1, m_height = 1;
    bool m_repeats = true;
    int m_smallerCopies = 0;
    bool m_opaque = false;
    std::string m_packed; // the compressed pixels of a loaded texture; empty if the texture was made or changed by code

    bool m_isCoverage = false;
    std::vector<std::uint8_t> m_bytes;
    Rows m_changed;

    DESCRIBE(Texture, Asset, m_width, m_height, m_repeats, m_smallerCopies, m_opaque, m_packed)
};

}
