#pragma once
#include "engine/ui/text/TextLayout.h"

struct hb_buffer_t;
struct UBiDi;
struct UBreakIterator;

namespace engine {

// Turns characters into glyphs: reads the tags, finds the writing directions and fonts, and shapes the text. Use
// Shared<TextShaper>() for all texts.
class TextShaper {
public:
    TextShaper();
    ~TextShaper();
    TextShaper(const TextShaper&) = delete;

    // Writes the text without tags to `plain`, and adds its glyphs to `glyphs` in reading order.
    void Shape(std::string_view text, Font& font, bool bold, bool readTags, std::u16string& plain,
               std::vector<ShapedGlyph>& glyphs);
    // Sets mayBeginLine for the glyphs at which a line may begin.
    void FindBreaks(std::u16string_view plain, std::span<ShapedGlyph> glyphs);

private:
    // The font, colour and direction of one UTF-16 unit.
    struct Unit {
        Font::Source source;
        std::optional<Colour32> colour;
        std::uint8_t level = 0;
    };

    void Read(std::string_view text, Font& font, bool bold, bool readTags, std::u16string& plain);
    void FindDirections(std::u16string_view plain);
    bool IsInsideWord(std::u16string_view plain, int unit) const;
    void ShapeRun(std::u16string_view plain, std::size_t begin, std::size_t end, std::vector<ShapedGlyph>& glyphs);

    std::vector<Unit> m_units;
    hb_buffer_t* m_buffer;
    UBiDi* m_directions;
    UBreakIterator *m_breaks = nullptr, *m_words = nullptr; // null until a text first needs more than one line
};

}
