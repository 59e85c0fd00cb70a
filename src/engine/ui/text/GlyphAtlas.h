#pragma once
#include "engine/graphics/assets/Texture.h"
#include "engine/ui/drawing/UiVertices.h"
#include "engine/ui/text/FontFile.h"
#include "engine/ui/text/TextLayout.h"
#include <map>

namespace engine {

// The pictures of the glyphs in use, each drawn for the size at which it appears: Shared<GlyphAtlas>(). The left half
// of its texture holds the glyphs and the right half their outlines at the same places, so that a glyph's quad becomes
// that of its outline by a shift of its texture coordinates.
class GlyphAtlas {
public:
    struct Look {
        float size;        // in the units of the quads
        float pixels;      // that size on the screen
        float outline = 0; // as a share of the size
        bool italic = false;
        Colour colour;
    };
    // A copy of a text behind it.
    struct Backing {
        bool outlined;
        Vector2 offset;
        Colour colour;
    };

    // One for each glyph that has a picture.
    void AddQuads(UiVertices& vertices, std::span<const TextLayout::PlacedGlyph> glyphs, const Look& look);
    // Of the last `count` vertices, and right behind them.
    static void AddBacking(UiVertices& vertices, std::size_t count, const Backing& backing);
    Ref<Texture> GetTexture() const { return m_texture; }

    // When it changes, all quads must be made anew.
    int Revision() const { return m_revision + Font::Revision(); }
    // A window of another size needs other glyphs.
    void FollowWindow();
    // If glyphs were left out for lack of room: starts afresh, larger if it has just done so, and answers true.
    bool MakeRoom();

private:
    struct Key {
        auto operator<=>(const Key&) const = default;

        std::uint32_t glyph;
        int size, thicken, outline; // in quarters of a pixel
        FontFile* file;
    };
    struct Cell {
        Rect box; // in pixels from the pen
        Rect uv;
    };
    struct Shelf {
        int y, height, used;
    };

    const Cell& CellOf(const Key& key);
    std::optional<glm::ivec2> TakePlace(int width, int height);
    void Clear();

    Ref<Texture> m_texture; // owned
    glm::ivec2 m_size{2048, 1024}, m_window;
    std::map<Key, Cell> m_cells;
    std::vector<Shelf> m_shelves;
    GlyphPicture m_picture;
    int m_revision = 0, m_clearedFrame = -1;
    bool m_full = false;
};

}
