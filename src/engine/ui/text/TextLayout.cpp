/*
 * Breaks shaped glyphs into lines and finds the position of each glyph. Shape() fills m_glyphs in
 * reading order, Measure() breaks them into lines, Balance() may make these narrower, and Place()
 * puts each line into visual order. Stored lengths are fractions of the font size, and are
 * multiplied by the size only in the results.
 */
#include "engine/ui/text/TextLayout.h"
#include "engine/base/Shared.h"
#include "engine/ui/text/TextShaper.h"
#include <unicode/ubidi.h>

namespace engine {
namespace {

// The distance from the top of a line to its baseline, as a multiple of the font size. With this value, capitals and
// digits are in the middle of the line.
constexpr float baseline = 0.95f;
// Added to the width that is available for a line. Without it, a rounding error could wrap a text that is exactly as
// wide as its box.
constexpr float slack = 0.002f;

struct Scratch {
    std::vector<TextLayout::PlacedGlyph> placed;
    std::vector<UBiDiLevel> levels;
    std::vector<std::int32_t> order;
};

// Returns the indices of a line's glyphs from left to right.
std::span<const std::int32_t> VisualOrder(std::span<const ShapedGlyph> line) {
    Scratch& scratch = Shared<Scratch>();
    scratch.levels.clear();
    for (const ShapedGlyph& glyph : line) scratch.levels.push_back(glyph.level);
    scratch.order.resize(line.size());
    // Runs with odd levels are reversed: levels 0, 1, 1, 0 give the order 0, 2, 1, 3.
    ubidi_reorderVisual(scratch.levels.data(), int(line.size()), scratch.order.data());
    return scratch.order;
}

float HeightOf(std::size_t lines, float lineSpacing) {
    // The spacing applies only between lines: three lines with spacing 1.5 are 1.2 * (1 + 2 * 1.5)
    // = 4.8 high.
    return lines > 0 ? TextLayout::lineHeight * (1 + (lines - 1) * lineSpacing) : 0;
}

}

void TextLayout::Shape(std::string_view text, Ref<Font> font, bool bold, bool readTags) {
    const int revision = Font::Revision();
    if (text == m_text && font == m_font && bold == m_bold && readTags == m_readTags && revision == m_revision) return;
    m_text = text;
    m_font = font;
    m_bold = bold;
    m_readTags = readTags;
    m_revision = revision;

    m_glyphs.clear();
    m_lines.clear();
    // Forces the next Measure() to break lines, even if the width is the same as before.
    m_brokenAt.reset();
    m_knowsBreaks = false;
    if (font) Shared<TextShaper>().Shape(text, *font, bold, readTags, m_plain, m_glyphs);
}

Vector2 TextLayout::Measure(float size, float width, float lineSpacing) {
    // Written this way, the test also turns NaN into 0.
    if (!(size > 0)) size = 0;
    // A width of 300 at size 20 becomes 15.002. A width of zero or less means no limit.
    BreakLines(size > 0 && width > 0 ? width / size + slack : infinity);
    float widest = 0;
    for (const Line& line : m_lines) widest = std::max(widest, line.width);
    return Vector2(widest, HeightOf(m_lines.size(), lineSpacing)) * size;
}

std::span<const TextLayout::PlacedGlyph> TextLayout::Place(const Rect& box, Align align, float size,
                                                           float lineSpacing) const {
    std::vector<PlacedGlyph>& placed = Shared<Scratch>().placed;
    placed.clear();
    if (!(size > 0)) return placed;
    const Vector2 before = RoomBefore(align);
    // The y axis points up, so the pen starts at the top of the text and goes down to the first
    // baseline. In a box from 0 to 100, one line of size 20 is 24 high; with before.y at 0.5, its
    // baseline is at 100 - 38 - 19 = 43.
    Vector2 pen(0,
                box.YMax() - (box.height - HeightOf(m_lines.size(), lineSpacing) * size) * before.y - baseline * size);
    for (const Line& line : m_lines) {
        pen.x = box.x + (box.width - line.width * size) * before.x;
        const auto glyphs = std::span(m_glyphs).subspan(line.begin, line.end - line.begin);
        for (const std::int32_t index : VisualOrder(glyphs)) {
            const ShapedGlyph& glyph = glyphs[index];
            if (!glyph.blank) placed.push_back({&glyph, pen + glyph.offset * size});
            pen.x += glyph.advance * size;
        }
        pen.y -= lineHeight * lineSpacing * size;
    }
    return placed;
}

void TextLayout::BreakLines(float width) {
    // The same width keeps the present lines, including those that Balance() has changed.
    if (std::exchange(m_brokenAt, width) == width) return;
    m_lines.clear();
    m_brokeAWord = m_balanced = false;
    // Ends because EndOfLine() moves on by at least one glyph.
    for (std::size_t begin = 0; begin < m_glyphs.size(); begin = m_lines.back().next)
        m_lines.push_back(LineAt(begin, width));
}

TextLayout::Line TextLayout::LineAt(std::size_t begin, float width) {
    // Blanks at the end count neither for the width nor for the alignment, but `next` still lies
    // behind them.
    const std::size_t next = EndOfLine(begin, width);
    Line line{begin, next, next, 0};
    while (line.end > begin && m_glyphs[line.end - 1].blank) --line.end;
    for (std::size_t i = begin; i < line.end; ++i) line.width += m_glyphs[i].advance;
    return line;
}

void TextLayout::Balance() {
    if (std::exchange(m_balanced, true) || m_brokeAWord) return;
    for (std::size_t first = 0, end = 0; first < m_lines.size(); first = end) {
        float total = 0, fitting = 0;
        // Collects the lines of one paragraph, up to the one that ends with a line break.
        do {
            total += m_lines[end].width;
            fitting = std::max(fitting, m_lines[end].width);
        } while (!m_glyphs[m_lines[end++].next - 1].endsLine && end < m_lines.size());

        const auto paragraph = std::span(m_lines).subspan(first, end - first);
        if (paragraph.size() == 1) continue;
        // The lines can hardly be narrower than their average. Widths 10 and 2 start the search
        // between about 6 and 10, and six halvings reduce this gap of 4 to about 0.06. `fitting`
        // holds the narrowest width known to work.
        float tooNarrow = total / float(paragraph.size()) - slack;
        constexpr int halvings = 6;
        for (int i = 0; i < halvings; ++i) {
            const float middle = (tooNarrow + fitting) / 2;
            (FitsInto(paragraph, middle) ? fitting : tooNarrow) = middle;
        }
        std::size_t begin = paragraph.front().begin;
        for (Line& line : paragraph) {
            line = LineAt(begin, fitting + slack);
            begin = line.next;
        }
    }
}

// Returns whether the lines can be made this narrow without adding a line or breaking a word.
bool TextLayout::FitsInto(std::span<const Line> lines, float width) {
    std::size_t begin = lines.front().begin;
    for (std::size_t i = 0; i < lines.size() && begin < lines.back().next; ++i) begin = EndOfLine(begin, width);
    // Resets the flag because a failed trial must not change what BrokeAWord() reports.
    return !std::exchange(m_brokeAWord, false) && begin >= lines.back().next;
}

// Finds the end of the line that starts at glyph `begin`. Returns the index of the first glyph after the line.
std::size_t TextLayout::EndOfLine(std::size_t begin, float width) {
    std::size_t over = begin;
    for (float used = 0; over < m_glyphs.size(); ++over) {
        const ShapedGlyph& glyph = m_glyphs[over];
        if (glyph.endsLine) return over + 1;
        used += glyph.advance;
        // Blanks may stick out beyond the width. The first cluster stays on the line however
        // narrow the line is, which guarantees progress.
        if (used > width && !glyph.blank && glyph.cluster != m_glyphs[begin].cluster) break;
    }
    if (over == m_glyphs.size()) return over;

    // Texts that fit on their lines never get here, so the costly search for breaks runs at most
    // once per shaped text, and only if needed.
    if (!std::exchange(m_knowsBreaks, true)) Shared<TextShaper>().FindBreaks(m_plain, m_glyphs);
    for (std::size_t i = over; i > begin; --i)
        if (m_glyphs[i].mayBeginLine) return i;
    // No permitted break fits, so the line ends inside a word, but between clusters: glyphs that
    // belong together are not separated.
    m_brokeAWord = true;
    while (m_glyphs[over].cluster == m_glyphs[over - 1].cluster) --over;
    return over;
}

}
