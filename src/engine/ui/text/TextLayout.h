#pragma once
#include "engine/maths/Colour.h"
#include "engine/maths/Rect.h"
#include "engine/ui/Align.h"
#include "engine/ui/text/Font.h"

namespace engine {

// One glyph of a shaped text. Lengths are fractions of the font size.
struct ShapedGlyph {
    Font::Source source;
    std::uint32_t index = 0;   // glyph number in the font file; 0 is the box for a missing character
    std::uint32_t cluster = 0; // index of the glyph's first UTF-16 unit in the text without tags
    float advance = 0;
    Vector2 offset;
    std::optional<Colour32> colour; // set by a <color> tag
    std::uint8_t level = 0; // nesting level of the text direction (Unicode bidirectional algorithm); odd: right to left
    bool blank = false, endsLine = false, mayBeginLine = false;
};

// A text as glyphs in lines, owned by the component that shows it. Calculated again only if the text, the font or the
// width has changed.
class TextLayout {
public:
    static constexpr float lineHeight = 1.2f; // as a multiple of the font size

    struct PlacedGlyph {
        const ShapedGlyph* glyph;
        Vector2 pen; // where to draw the glyph's origin
    };

    void Shape(std::string_view text, Ref<Font> font, bool bold, bool readTags);
    // Breaks the text into lines of at most this width. Returns the size of all lines together.
    Vector2 Measure(float size, float width, float lineSpacing);
    // Makes the lines of each paragraph about equally long, so that none ends in a single word. Call Measure() first.
    void Balance();
    // True if the last Measure() had to break a line inside a word.
    bool BrokeAWord() const { return m_brokeAWord; }
    // Returns the glyphs without blanks, each line from left to right. Call Measure() first. Use the result
    // immediately: the next call for any text overwrites it.
    std::span<const PlacedGlyph> Place(const Rect& box, Align align, float size, float lineSpacing) const;
    int LineCount() const { return int(m_lines.size()); }

private:
    struct Line {
        std::size_t begin, end; // indices of glyphs, without the blanks at the end of the line
        std::size_t next;       // index of the first glyph in the next line
        float width;
    };

    void BreakLines(float width);
    Line LineAt(std::size_t begin, float width);
    bool FitsInto(std::span<const Line> lines, float width);
    std::size_t EndOfLine(std::size_t begin, float width);

    std::string m_text;
    Ref<Font> m_font;
    bool m_bold = false, m_readTags = false;
    int m_revision = -1;

    std::u16string m_plain;            // the text without tags
    std::vector<ShapedGlyph> m_glyphs; // in reading order
    std::vector<Line> m_lines;
    std::optional<float> m_brokenAt;
    bool m_knowsBreaks = false, m_brokeAWord = false, m_balanced = false;
};

}
