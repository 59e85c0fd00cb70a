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

// A glyph as pixels, in rows from the bottom: once as it is, and once grown by an outline.
struct GlyphPicture {
    int left = 0, bottom = 0, width = 0, height = 0; // from the pen
    std::vector<std::uint8_t> face, outline;
};

// A font file, mapped into memory. All fonts that name it share it, and it stays open as long as the world.
class FontFile {
public:
    static constexpr float boxAdvance = 0.65f; // of the box that stands for glyph 0, in font sizes

    // None, and one error in the log, for a file that is missing or no font.
    static FontFile* Open(const std::string& path);
    static bool IsFont(std::string_view bytes);
    ~FontFile();
    FontFile(const FontFile&) = delete;

    bool Has(char32_t character) const;
    float Advance(char32_t character) const; // in font sizes
    hb_font_t* ShapingFont() const { return m_font; }
    float UnitsPerSize() const { return m_unitsPerSize; }

    // All lengths are pixels. An empty picture for a blank glyph.
    void Draw(std::uint32_t glyph, float size, float thicken, float outline, GlyphPicture& picture);

private:
    FontFile(hb_font_t* font, FT_LibraryRec_* library);
    bool LoadGlyph(std::uint32_t glyph, float size);

    hb_font_t* m_font;
    float m_unitsPerSize;
    FT_LibraryRec_* m_library;
    FT_FaceRec_* m_face = nullptr; // from the first drawing on
};

}
