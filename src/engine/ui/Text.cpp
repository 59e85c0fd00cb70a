#include "engine/ui/Text.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/GlyphAtlas.h"

namespace engine {

REGISTER_TYPE(Text);
DOWNLOADABLE(Text);

float Text::PreferredSize(Axis axis) { return Along(Measure(m_size, m_wrap && axis == Axis::Vertical), axis); }

float Text::WidthOf(std::string_view text) const {
    TextLayout layout;
    const auto measure = [&](const std::string& line) {
        layout.Shape(line, GetFont(), HasFlag(m_style, FontStyle::Bold), /*readTags=*/false);
        return layout.Measure(m_size, infinity, m_lineSpacing).x;
    };
    return text.empty() ? 0 : measure(std::string(text) + "|") - measure("|");
}

float Text::ShownSize() {
    if (!(m_minSize > 0 && m_minSize < m_size) || FitsAt(m_size)) return m_size;
    constexpr int halvings = 7;
    float fitting = m_minSize, tooLarge = m_size;
    for (int i = 0; i < halvings; ++i) {
        const float middle = (fitting + tooLarge) / 2;
        (FitsAt(middle) ? fitting : tooLarge) = middle;
    }
    return fitting;
}

std::span<const TextLayout::PlacedGlyph> Text::Glyphs() { return GlyphsAt(ShownSize()); }

Ref<Texture> Text::GetTexture() const { return Shared<GlyphAtlas>().GetTexture(); }

void Text::BuildVertices(UiVertices& vertices) {
    GlyphAtlas& atlas = Shared<GlyphAtlas>();
    const float size = ShownSize();
    m_shrink = size / m_size;
    m_magnification = Magnification();
    m_glyphRevision = atlas.Revision();

    const Ref<Canvas> canvas = Canvas::Above(GetObject());
    const float pixelsPerUnit = canvas ? canvas->PixelsPerUnit() * Window::Height() / Screen::Height() : 1;
    atlas.AddQuads(vertices, GlyphsAt(size),
                   {size, size * pixelsPerUnit * m_magnification, m_outline / m_size,
                    HasFlag(m_style, FontStyle::Italic), GetColour()});
}

// Adds the outline and shadow. Called after the MeshEffects, so that effects such as gradients colour only the letters.
void Text::AddBacking(UiVertices& vertices) {
    const std::size_t count = vertices.size();
    const bool outlined = m_outline > 0;
    if (m_shadow != Vector2())
        GlyphAtlas::AddBacking(vertices, count,
                               {outlined, m_shadow * m_shrink, m_shadowColour.value_or(m_outlineColour)});
    if (outlined) GlyphAtlas::AddBacking(vertices, count, {true, {}, m_outlineColour});
}

bool Text::Outdated() const {
    return m_glyphRevision != Shared<GlyphAtlas>().Revision() || m_magnification != Magnification();
}

Vector2 Text::Measure(float size, bool wrap) {
    if (m_text.empty()) m_layout.Shape({}, {}, false, false); // clears the layout; no font is needed
    else m_layout.Shape(m_text, GetFont(), HasFlag(m_style, FontStyle::Bold), m_tags);
    return m_layout.Measure(size, wrap ? GetRectangle().Width() : infinity, m_lineSpacing);
}

bool Text::FitsAt(float size) {
    // The text may exceed the rectangle by this much. Width: a small rounding error. Height: the empty space above the
    // first line and below the last line.
    const Vector2 allowance = Vector2(0.01f, TextLayout::lineHeight - 1) * size;
    const Vector2 needed = Measure(size, m_wrap) - allowance, room = GetRectangle().Size();
    return needed.x <= room.x && needed.y <= room.y && !m_layout.BrokeAWord();
}

std::span<const TextLayout::PlacedGlyph> Text::GlyphsAt(float size) {
    Measure(size, m_wrap);
    // Texts with at most this many lines are balanced: their lines get similar lengths. Longer texts are balanced only
    // if they are centred.
    constexpr int linesOfALabel = 3;
    if (RoomBefore(m_align).x == 0.5f || m_layout.LineCount() <= linesOfALabel) m_layout.Balance();
    return m_layout.Place(GetRectangle().GetRect(), m_align, size, m_lineSpacing);
}

// Returns how much larger to draw the glyphs of a text that is scaled up. There are only four steps, so that an
// animated scale doesn't need new glyphs in every frame.
float Text::Magnification() const {
    const float scale = glm::length(Vector2(GetObject().LocalToWorld()[1]));
    for (const float step : {1.0f, 1.5f, 2.25f})
        if (scale <= step * 1.25f) return step;
    return 3.5f;
}

}
