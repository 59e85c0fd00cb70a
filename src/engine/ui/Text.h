#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/text/TextLayout.h"

namespace engine {

// A label in any language, with an outline and a shadow. Supports the tags <b> and <color=#RRGGBB>. SetText() is cheap:
// the glyphs are calculated only when the text is measured or drawn.
class Text : public Graphic {
public:
    Text() : Graphic(false) {}

    const std::string& GetText() const { return m_text; }
    void SetText(std::string_view text) { Resize(m_text, text); }
    Ref<Font> GetFont() const { return m_font ? m_font : Font::Default(); }
    void SetFont(Ref<Font> font) { Resize(m_font, font); }
    float FontSize() const { return m_size; }
    void SetFontSize(float size) { Resize(m_size, size); }
    FontStyle Style() const { return m_style; }
    void SetStyle(FontStyle style) { Resize(m_style, style); }
    Align GetAlign() const { return m_align; }
    void SetAlign(Align align) { Restyle(m_align, align); }
    bool Wraps() const { return m_wrap; }
    void SetWraps(bool wraps) { Resize(m_wrap, wraps); }
    // Pass false for text that players have typed, so that tags in the text have no effect.
    void SetReadsTags(bool reads) { Resize(m_tags, reads); }

    // Returns the outline's width at FontSize(). If the text shrinks to fit its rectangle, the outline is drawn
    // thinner.
    float Outline() const { return m_outline; }
    void SetOutline(float width) { Restyle(m_outline, width); }
    Colour OutlineColour() const { return m_outlineColour; }
    void SetOutlineColour(Colour colour) { Restyle(m_outlineColour, colour); }
    // Sets the shadow's offset in canvas units. If the text shrinks to fit its rectangle, the offset shrinks too.
    void SetShadow(Vector2 offset) { Restyle(m_shadow, offset); }

    float PreferredSize(Axis axis) override;
    // Returns the width of a text on one line, in this label's font and FontSize(). Includes blanks at the end.
    float WidthOf(std::string_view text) const;
    float ShownSize(); // the font size, after the text has been shrunk to fit its rectangle
    // True if the text fits into its rectangle at the shown size, without breaking a word.
    bool Fits() { return FitsAt(ShownSize()); }
    // Returns the glyphs with their positions. Use them immediately: the next call for any text overwrites them.
    std::span<const TextLayout::PlacedGlyph> Glyphs();

    Ref<Texture> GetTexture() const override;

protected:
    void BuildVertices(UiVertices& vertices) override;
    void AddBacking(UiVertices& vertices) override;
    bool Outdated() const override;

private:
    Vector2 Measure(float size, bool wrap);
    bool FitsAt(float size);
    std::span<const TextLayout::PlacedGlyph> GlyphsAt(float size);
    float Magnification() const;

    std::string m_text;
    Ref<Font> m_font;
    float m_size = 48, m_lineSpacing = 1;
    float m_minSize = 0; // the smallest size to which the text may shrink to fit, or 0 if it must not shrink
    FontStyle m_style = FontStyle::Normal;
    Align m_align = Align::Centre;
    bool m_wrap = false, m_tags = true;
    float m_outline = 0;
    Vector2 m_shadow;
    Colour m_outlineColour = Colours::black;
    std::optional<Colour> m_shadowColour; // without a value, the shadow has the outline's colour

    TextLayout m_layout;
    // The values with which the current vertices were made.
    float m_shrink = 1, m_magnification = 1;
    int m_glyphRevision = 0;

    DESCRIBE(Text, Graphic, m_text, m_font, m_size, m_minSize, m_lineSpacing, m_style, m_align, m_wrap, m_tags,
             m_outline, m_outlineColour, m_shadow, m_shadowColour)
};

}
