#pragma once
#include "engine/maths/Colour.h"
#include "engine/maths/Rect.h"
#include "engine/ui/Align.h"
#include "engine/ui/text/Font.h"

namespace engine {

// One glyph of a shaped text. Lengths are shares of the font size.
struct ShapedGlyph {
    Font::Source source;
    std::uint32_t index = 0;   // in its file; 0 is the box for a missing character
    std::uint32_t cluster = 0; // the UTF-16 unit at which its characters begin, tags not counted
    float advance = 0;
    Vector2 offset;
    std::optional<Colour32> colour; // of a tag around it
    std::uint8_t level = 0;         // of direction: odd ones run from right to left
    bool blank = false, endsLine = false, mayBeginLine = false;
};

// A text as glyphs in lines. It does each step again only when what the step rests on has changed, and its lists keep
// their capacity. Its text element owns it.
class TextLayout {
public:
    static constexpr float lineHeight = 1.2f; // in font sizes

    struct PlacedGlyph {
        const ShapedGlyph* glyph;
        Vector2 pen; // on the baseline
    };

    void Shape(std::string_view text, Ref<Font> font, bool bold, bool readTags);
    // Breaks it into lines of at most that width and answers with the room that they take.
    Vector2 Measure(float size, float width, float lineSpacing);
    // Makes the lines of each paragraph about equally long, as last measured, so that none ends in a lonely word.
    void Balance();
    // The last measuring had to break inside a word.
    bool BrokeAWord() const { return m_brokeAWord; }
    // The lines as last measured, each from left to right, without blanks. Valid until any text is placed again.
    std::span<const PlacedGlyph> Place(const Rect& box, Align align, float size, float lineSpacing) const;
    int LineCount() const { return int(m_lines.size()); }

private:
    struct Line {
        std::size_t begin, end; // without the blanks at its end
        std::size_t next;       // where the next line begins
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

    std::u16string m_plain;            // without the tags
    std::vector<ShapedGlyph> m_glyphs; // in reading order
    std::vector<Line> m_lines;
    std::optional<float> m_brokenAt;
    bool m_knowsBreaks = false, m_brokeAWord = false, m_balanced = false;
};

}
