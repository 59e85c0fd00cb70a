#pragma once
#include "engine/base/Asset.h"
#include "engine/base/Authored.h"
#include "engine/base/Result.h"
#include "engine/graphics/assets/Picture.h"
#include <span>

namespace engine {

// A picture to draw with. It is unpacked and handed to the graphics card only when it is first drawn.
// Whoever makes one in code destroys it.
class Texture : public Asset {
public:
    struct Sampling {
        bool repeats = true;
        int smallerCopies = 0; // each of half the size of the one before
    };
    struct Rows {
        int first = 0, end = 0;
    };

    // From the bytes of a PNG or JPEG file; opaque.
    static Result<Ref<Texture>> Decode(std::string_view bytes);
    // From four bytes a pixel (red, green, blue, alpha), in rows from the bottom.
    static Result<Ref<Texture>> FromBytes(int width, int height, std::string_view bytes);
    static Texture& FromPicture(const Picture& picture, Sampling sampling);
    // One byte a pixel, all 0, for glyphs. Every shader sees it as white with that alpha.
    static Texture& MakeCoverage(int width, int height);
    static Texture& White(); // shared by all
    // For the content builder.
    static Authored ToAuthored(const Picture& picture, Sampling sampling);

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    Vector2 Size() const { return {m_width, m_height}; }
    std::int64_t ByteCount() const { return std::int64_t(m_width) * m_height * BytesPerPixel(); } // once unpacked
    bool IsCoverage() const { return m_isCoverage; }
    Sampling GetSampling() const { return {m_repeats, m_smallerCopies}; }

    // Replaces a block, given in rows from the bottom without gaps. Throws if it does not lie inside.
    void Write(int x, int y, int width, int height, std::span<const std::uint8_t> bytes);
    std::span<const std::uint8_t> Bytes();
    bool IsPacked() const { return !m_packed.empty(); }
    void FreeBytes(); // those that can be unpacked again: the graphics card has its copy
    // For the one who keeps the card's copy: what was written since the last call.
    Rows TakeChangedRows() { return std::exchange(m_changed, {}); }

protected:
    void OnCreate() override;

private:
    int BytesPerPixel() const { return m_isCoverage ? 1 : 4; }
    void Unpack();

    int m_width = 1, m_height = 1;
    bool m_repeats = true;
    int m_smallerCopies = 0;
    std::string m_packed; // its bytes, until something is written

    bool m_isCoverage = false;
    std::vector<std::uint8_t> m_bytes;
    Rows m_changed;

    DESCRIBE(Texture, Asset, m_width, m_height, m_repeats, m_smallerCopies, m_packed)
};

}
