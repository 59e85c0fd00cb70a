#pragma once
#include "engine/graphics/assets/Texture.h"
#include "engine/ui/drawing/UiVertices.h"
#include "engine/ui/text/FontFile.h"
#include "engine/ui/text/TextLayout.h"
#include <map>

namespace engine {

// A texture with all glyphs in use, each drawn in the size in which it appears on the screen.
// The left half of the texture holds the glyphs, the right half their outlines at the same places.
class GlyphAtlas {
public:
    struct Look {
        float size;        // font size, in the same units as the glyphs' positions
        float pixels;      // font size in pixels on the screen
        float outline = 0; // width as a fraction of the font size
        bool italic = false;
        Colour colour;
    };
    // A copy of a text, drawn behind the text as an outline or a shadow.
    struct Backing {
        bool outlined;
        Vector2 offset;
        Colour colour;
    };

    // Adds a quad for each glyph that is not blank.
    void AddQuads(UiVertices& vertices, std::span<const TextLayout::PlacedGlyph> glyphs, const Look& look);
    // Adds a copy of the last `count` vertices. The copy is drawn behind the originals.
    static void AddBacking(UiVertices& vertices, std::size_t count, const Backing& backing);
    Ref<Texture> GetTexture() const { return m_texture; }

    // Returns a number that changes when the vertices of all texts must be made again.
    int Revision() const { return m_revision + Font::Revision(); }
    // Clears the atlas if the window's size has changed, because the texts then need their glyphs in other sizes.
    void FollowWindow();
    // If the texture was too full for some glyphs, clears it and returns true. The vertices of all texts must then be
    // made again.
    bool MakeRoom();

private:
    struct Key {
        auto operator<=>(const Key&) const = default;

        std::uint32_t glyph;
        int size, thicken, outline; // in quarters of a pixel
        FontFile* file;
    };
    struct Cell {
        Rect box; // in pixels, relative to the glyph's origin on the baseline
        Rect uv;
    };
    struct Shelf {
        int y, height, used;
    };

    const Cell& CellOf(const Key& key);
    std::optional<glm::ivec2> TakePlace(int width, int height);
    void Clear();

    Ref<Texture> m_texture; // destroyed by Clear()
    glm::ivec2 m_size{2048, 1024}, m_window;
    std::map<Key, Cell> m_cells;
    std::vector<Shelf> m_shelves;
    GlyphPicture m_picture;
    int m_revision = 0, m_clearedFrame = -1;
    bool m_full = false;
};

}
