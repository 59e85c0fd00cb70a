#pragma once
#include "engine/maths/Vector.h"
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct hb_font_t;
struct FT_FaceRec_;
struct FT_LibraryRec_;

namespace engine {

// The pixels of a glyph, with the bottom row first: once plain, and once enlarged by an outline.
struct GlyphPicture {
    // In pixels; left and bottom are measured from the glyph's origin on the baseline.
    int left = 0, bottom = 0, width = 0, height = 0;
    std::vector<std::uint8_t> face, outline;
};

// A font file, mapped into memory. All fonts that use the file share one FontFile, which stays open as long as the
// World exists.
class FontFile {
public:
    // The width of the box for missing characters, as a fraction of the font size.
    static constexpr float boxAdvance = 0.65f;

    // Returns null if the file is missing or is not a font. This is logged only once for each file.
    static FontFile* Open(const std::string& path);
    static bool IsFont(std::string_view bytes);
    ~FontFile();
    FontFile(const FontFile&) = delete;

    bool Has(char32_t character) const;
    float Advance(char32_t character) const; // as a fraction of the font size
    hb_font_t* ShapingFont() const { return m_font; }
    float UnitsPerSize() const { return m_unitsPerSize; }

    // All lengths are in pixels. The picture is empty for a blank glyph.
    void Draw(std::uint32_t glyph, float size, float thicken, float outline, GlyphPicture& picture);

private:
    FontFile(hb_font_t* font, FT_LibraryRec_* library);
    bool LoadGlyph(std::uint32_t glyph, float size);

    hb_font_t* m_font;
    float m_unitsPerSize;
    FT_LibraryRec_* m_library;
    FT_FaceRec_* m_face = nullptr; // null until the first glyph is drawn
};

}
