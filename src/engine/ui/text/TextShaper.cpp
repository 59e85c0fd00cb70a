/*
 * Turns a text into glyphs in several passes. Read() removes the tags and gives each UTF-16 unit a
 * font source and colour, FindDirections() adds the direction levels, and Shape() cuts the units
 * into runs for ShapeRun(). m_units runs parallel to the plain text, and a glyph's cluster is an
 * index into both. FindBreaks() is a separate step for texts that must wrap. The buffer and the
 * ICU objects are used again for each text, so calls must not overlap.
 */
#include "engine/ui/text/TextShaper.h"
#include "engine/text/Unicode.h"
#include "engine/ui/text/FontFile.h"
#include "engine/ui/text/TextTags.h"
#include <algorithm>
#include <hb.h>
#include <unicode/ubidi.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/utf16.h>

namespace engine {
namespace {

constexpr char16_t firstRightToLeft = 0x590;

// Returns whether a character must use the font file of the previous character. True for joiners, special blanks, and
// accents that this file contains.
bool StaysInFace(char32_t character, const FontFile& face) {
    if (character < 0x80) return false;
    // A joiner in another font file would split the run, and the characters around it could no
    // longer combine into one glyph.
    if (u_hasBinaryProperty(character, UCHAR_DEFAULT_IGNORABLE_CODE_POINT)) return true;
    if (u_charType(character) == U_SPACE_SEPARATOR) return true;
    return (U_GET_GC_MASK(character) & U_GC_M_MASK) && face.Has(character);
}

}

TextShaper::TextShaper() : m_buffer(hb_buffer_create()), m_directions(ubidi_open()) {}

TextShaper::~TextShaper() {
    hb_buffer_destroy(m_buffer);
    ubidi_close(m_directions);
    ubrk_close(m_breaks);
    ubrk_close(m_words);
}

void TextShaper::Shape(std::string_view text, Font& font, bool bold, bool readTags, std::u16string& plain,
                       std::vector<ShapedGlyph>& glyphs) {
    Read(text, font, bold, readTags, plain);
    FindDirections(plain);
    for (std::size_t begin = 0, end = 0; begin < plain.size(); begin = end) {
        const Unit& first = m_units[begin];
        // A run ends where the source or the level changes. A change of colour does not end it, so
        // kerning and ligatures work across colour tags.
        end = begin + 1;
        if (plain[begin] == '\n') {
            // A line break becomes a glyph without width or font, so that the layout sees where
            // the paragraph ends.
            glyphs.push_back({.cluster = std::uint32_t(begin), .blank = true, .endsLine = true});
            continue;
        }
        while (end < plain.size() && m_units[end].source == first.source && m_units[end].level == first.level) ++end;
        if (first.source.file) ShapeRun(plain, begin, end, glyphs);
    }
}

void TextShaper::FindBreaks(std::u16string_view plain, std::span<ShapedGlyph> glyphs) {
    UErrorCode status = U_ZERO_ERROR;
    if (!m_breaks) m_breaks = ubrk_open(UBRK_LINE, "", nullptr, 0, &status);
    if (!m_words) m_words = ubrk_open(UBRK_WORD, "", nullptr, 0, &status);
    // Without the iterators no glyph may begin a line, and the layout then breaks between
    // clusters.
    if (!m_breaks || !m_words) return;
    ubrk_setText(m_breaks, plain.data(), int(plain.size()), &status);
    ubrk_setText(m_words, plain.data(), int(plain.size()), &status);
    int next = ubrk_first(m_breaks);
    // Clusters rise in reading order, so one pass through the breaks is enough. The first glyph
    // needs no mark, as it begins a line anyway.
    for (std::size_t i = 1; i < glyphs.size(); ++i) {
        const int cluster = int(glyphs[i].cluster);
        while (next != UBRK_DONE && next < cluster) next = ubrk_next(m_breaks);
        // Only the first glyph of a cluster qualifies, so a line cannot begin in the middle of
        // one.
        glyphs[i].mayBeginLine =
            next == cluster && glyphs[i - 1].cluster != glyphs[i].cluster && !IsInsideWord(plain, cluster);
    }
}

// Returns whether a line must not break here, although the rules of Unicode allow it: inside a Chinese word, or after a
// hyphen between letters.
bool TextShaper::IsInsideWord(std::u16string_view plain, int unit) const {
    // Keeps "re-use" together, but allows a break in "A-4". The test for unit > 1 ensures that a
    // character exists before the hyphen.
    if (unit > 1 && plain[unit - 1] == '-') return u_isalpha(plain[unit - 2]) && u_isalpha(plain[unit]);
    const auto isIdeograph = [](char16_t one) { return u_hasBinaryProperty(one, UCHAR_IDEOGRAPHIC); };
    return isIdeograph(plain[unit - 1]) && isIdeograph(plain[unit]) && !ubrk_isBoundary(m_words, unit);
}

void TextShaper::Read(std::string_view text, Font& font, bool bold, bool readTags, std::u16string& plain) {
    plain.clear();
    m_units.clear();
    TextTags tags;
    Font::Source source;
    for (std::size_t position = 0; position < text.size();) {
        if (readTags) tags.Read(text, position);
        // Tags may have used up the rest of the text.
        if (position == text.size()) break;
        char32_t character = NextCharacter(text, position);
        if (character == '\t') character = ' ';
        // Drops other control characters, so "\r\n" counts as a single line break.
        if (character < ' ' && character != '\n') continue;

        // The reset makes the next line choose its font afresh, instead of following the line
        // above.
        if (character == '\n') source = {};
        else if (!source.file || !StaysInFace(character, *source.file)) source = font.SourceOf(character);
        Unit unit{source};
        // Only the unit's copy is thickened. Otherwise the thickening would add up from one
        // character to the next.
        if (bold || tags.Bold()) unit.source.thicken += boldThickening;
        if (const std::optional<Colour> colour = tags.GetColour()) unit.colour = ToColour32(*colour);

        if (U_IS_BMP(character)) plain += char16_t(character);
        else plain += {U16_LEAD(character), U16_TRAIL(character)};
        // Adds one unit, or two equal ones for a surrogate pair, which keeps m_units as long as
        // the plain text.
        m_units.resize(plain.size(), unit);
    }
}

// Finds the writing direction of each UTF-16 unit. A paragraph has the direction of its first letter.
void TextShaper::FindDirections(std::u16string_view plain) {
    // Texts with only lower units need no bidirectional algorithm and keep level 0. Surrogates lie
    // above the limit, so a text with emoji takes the longer way.
    if (std::ranges::all_of(plain, [](char16_t unit) { return unit < firstRightToLeft; })) return;
    UErrorCode status = U_ZERO_ERROR;
    ubidi_setPara(m_directions, plain.data(), int(plain.size()), UBIDI_DEFAULT_LTR, nullptr, &status);
    const UBiDiLevel* levels = ubidi_getLevels(m_directions, &status);
    if (U_FAILURE(status)) return;
    for (std::size_t i = 0; i < plain.size(); ++i) m_units[i].level = levels[i];
}

void TextShaper::ShapeRun(std::u16string_view plain, std::size_t begin, std::size_t end,
                          std::vector<ShapedGlyph>& glyphs) {
    const Font::Source& source = m_units[begin].source;
    const std::uint8_t level = m_units[begin].level;
    hb_buffer_clear_contents(m_buffer);
    // HarfBuzz gets the whole text and the run's range, so it sees the neighbouring characters,
    // and the clusters it returns are indices into the whole text.
    hb_buffer_add_utf16(m_buffer, reinterpret_cast<const std::uint16_t*>(plain.data()), int(plain.size()), begin,
                        int(end - begin));
    hb_buffer_set_direction(m_buffer, level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_language(m_buffer, hb_language_from_string("und", -1)); // undetermined, not the system's language
    // Fills in only what is still unset, here the script, so direction and language must be set
    // before.
    hb_buffer_guess_segment_properties(m_buffer);
    hb_shape(source.file->ShapingFont(), m_buffer, nullptr, 0);
    // HarfBuzz returns right-to-left runs in visual order. Reversing them restores the reading
    // order that line breaking relies on.
    if (level % 2) hb_buffer_reverse(m_buffer);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(m_buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(m_buffer, nullptr);
    const float scale = source.scale / source.file->UnitsPerSize();
    for (unsigned i = 0; i < count; ++i) {
        const std::uint32_t cluster = infos[i].cluster;
        // With 1000 units per size and a scale of 1, an advance of 500 becomes 0.5. Glyph 0 has
        // the fixed width of the box instead.
        const float advance = infos[i].codepoint == 0 ? FontFile::boxAdvance : positions[i].x_advance * scale;
        // Accents without an advance of their own get no extra width. For other glyphs, half of it
        // goes in front, which keeps the thicker glyph centred.
        const float widening = advance > 0 ? source.Widening() : 0;
        glyphs.push_back({.source = source,
                          .index = infos[i].codepoint,
                          .cluster = cluster,
                          .advance = advance + widening,
                          .offset = {positions[i].x_offset * scale + widening / 2, positions[i].y_offset * scale},
                          .colour = m_units[cluster].colour,
                          .level = level,
                          .blank = bool(u_isWhitespace(plain[cluster]))});
    }
}

}
