#pragma once
#include "engine/graphics/assets/Texture.h"
#include "engine/maths/Rect.h"

namespace engine {

// A part of a texture with the size at which it was authored, whatever the texture's resolution.
class Sprite : public Asset {
public:
    // It covers the whole texture, with its pivot at the lower left. Its user destroys it.
    static Sprite& Covering(Texture& texture);
    static Sprite& Plain(); // white, for images that code makes; content has its own "plain"

    Ref<Texture> GetTexture() const { return m_texture; }
    const Rect& Area() const { return m_area; }        // in texture coordinates
    Vector2 Size() const { return m_size; }            // in units
    Vector2 Pivot() const { return m_pivot; }          // in shares of the size, from the lower left
    const Vector4& Border() const { return m_border; } // left, bottom, right, top, in units

private:
    Ref<Texture> m_texture;
    Rect m_area{0, 0, 1, 1};
    Vector2 m_size{1, 1}, m_pivot{0.5f, 0.5f};
    Vector4 m_border;

    DESCRIBE(Sprite, Asset, m_texture, m_area, m_size, m_pivot, m_border)
};

}
