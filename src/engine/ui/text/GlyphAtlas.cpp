/*
 * Draws glyphs into one texture when they are first needed, and turns placed glyphs into textured
 * quads. AddQuads() asks CellOf() for each glyph, which draws a new one and lets TakePlace() find
 * a spot for it. When no spot is left, m_full makes further new glyphs come out empty until
 * MakeRoom() clears the atlas. Callers must therefore make their vertices again for as long as
 * MakeRoom() returns true.
 */
#include "engine/ui/text/GlyphAtlas.h"
#include "engine/base/Clock.h"
#include "engine/device/Window.h"
#include "engine/profiling/EngineCounters.h"

namespace engine {
namespace {

constexpr int largestSide = 4096;
constexpr float largestGlyph = 320, thickestOutline = 0.3f, italicSlant = 0.2f;

// Whole quarters let nearly equal sizes share a cell: 18.1 and 18.05 pixels both become 72.
// Negative lengths become 0.
int Quarters(float pixels) { return std::max(RoundToInt(pixels * 4), 0); }

}

void GlyphAtlas::AddQuads(UiVertices& vertices, std::span<const TextLayout::PlacedGlyph> glyphs, const Look& look) {
    // The scale uses the rounded pixel size, so the quads still come out exactly look.size large.
    const float pixels = Clamp(Round(look.pixels), 4, largestGlyph), unitsPerPixel = look.size / pixels;
    const int outline = Quarters(std::min(look.outline, thickestOutline) * pixels);
    const Colour32 plain = ToColour32(look.colour);
    for (const auto& [glyph, pen] : glyphs) {
        const Font::Source& source = glyph->source;
        const Cell& cell = CellOf(
            {glyph->index, Quarters(pixels * source.scale), Quarters(pixels * source.thicken), outline, source.file});
        // Blank glyphs and glyphs that found no room both have an empty box.
        if (cell.box.width == 0) continue;
        Colour32 colour = glyph->colour.value_or(plain);
        // A tag's colour still fades with the whole text: alpha 128 in a text of alpha 128 gives
        // 64.
        if (glyph->colour) colour.a = colour.a * plain.a / 255;
        AddQuad(vertices, Rect::FromMinMax(pen + cell.box.Min() * unitsPerPixel, pen + cell.box.Max() * unitsPerPixel),
                cell.uv, colour);
        if (!look.italic) continue;
        // Slants the quad just added around the baseline: a corner 10 units above it moves 2 to
        // the right, one below it moves left.
        for (Vertex& corner : std::span(vertices).last(6))
            corner.position.x += (corner.position.y - pen.y) * italicSlant;
    }
}

void GlyphAtlas::AddBacking(UiVertices& vertices, std::size_t count, const Backing& backing) {
    const Colour32 colour = ToColour32(backing.colour);
    for (Vertex& vertex : RepeatLast(vertices, count)) {
        vertex.position += Vector3(backing.offset, 0);
        vertex.uv.x += backing.outlined ? 0.5f : 0;
        vertex.colour = {colour.r, colour.g, colour.b, std::uint8_t(colour.a * BackingAlpha(vertex.colour.a / 255.0f))};
    }
}

void GlyphAtlas::FollowWindow() {
    const glm::ivec2 window(Window::Width(), Window::Height());
    const glm::ivec2 before = std::exchange(m_window, window);
    if (before != window && before.x > 0) Clear();
}

bool GlyphAtlas::MakeRoom() {
    if (!std::exchange(m_full, false)) return false;
    // The first time in a frame, clearing may be enough, because old glyphs go. A second time
    // means that this frame's glyphs do not fit, so the shorter side doubles: 2048x1024,
    // 2048x2048, 4096x2048, 4096x4096.
    if (std::exchange(m_clearedFrame, Clock::Frame()) == Clock::Frame()) {
        if (m_size.y >= largestSide) return false;
        (m_size.x > m_size.y ? m_size.y : m_size.x) *= 2;
    }
    Clear();
    return true;
}

const GlyphAtlas::Cell& GlyphAtlas::CellOf(const Key& key) {
    // The entry stays even if the glyph is blank, so that it is not drawn again at each use.
    const auto [entry, isNew] = m_cells.try_emplace(key);
    Cell& cell = entry->second;
    if (!isNew || m_full) return cell;
    EngineCounters::Time(EngineCounters::Id::Glyphs, [&] {
        key.file->Draw(key.glyph, key.size / 4.0f, key.thicken / 4.0f, key.outline / 4.0f, m_picture);
    });
    const int width = m_picture.width, height = m_picture.height;
    if (width == 0) return cell;
    const std::optional<glm::ivec2> place = TakePlace(width, height);
    m_full = !place;
    if (!place) return cell;

    if (!m_texture) m_texture = Texture::MakeCoverage(m_size.x, m_size.y);
    m_texture->Write(place->x, place->y, width, height, m_picture.face);
    m_texture->Write(place->x + m_size.x / 2, place->y, width, height, m_picture.outline);
    cell.box = {float(m_picture.left), float(m_picture.bottom), float(width), float(height)};
    cell.uv = Rect::FromMinMax(Vector2(*place) / Vector2(m_size),
                               Vector2(place->x + width, place->y + height) / Vector2(m_size));
    return cell;
}

// Finds space for a glyph in the texture, or returns nullopt. The texture is divided into rows (shelves), each for
// glyphs of similar height.
std::optional<glm::ivec2> GlyphAtlas::TakePlace(int width, int height) {
    const int half = m_size.x / 2;
    for (Shelf& shelf : m_shelves) {
        // A shelf 40 high takes glyphs from 22 to 40 high, so that low glyphs do not waste tall
        // shelves.
        if (height > shelf.height || height < shelf.height * 3 / 4 - 8 || shelf.used + width > half) continue;
        return glm::ivec2(std::exchange(shelf.used, shelf.used + width), shelf.y);
    }
    const Shelf shelf{m_shelves.empty() ? 0 : m_shelves.back().y + m_shelves.back().height, (height + 7) / 8 * 8,
                      width};
    if (shelf.y + shelf.height > m_size.y) return {};
    m_shelves.push_back(shelf);
    return glm::ivec2(0, shelf.y);
}

void GlyphAtlas::Clear() {
    if (m_texture) m_texture->Destroy();
    m_cells.clear();
    m_shelves.clear();
    // Tells the owners of vertices that their texture coordinates are no longer valid.
    ++m_revision;
}

}
