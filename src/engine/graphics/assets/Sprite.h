#pragma once
#include "engine/graphics/assets/Texture.h"
#include "engine/maths/Rect.h"

namespace engine {

// A part of a texture. Its size in canvas units doesn't depend on the texture's resolution.
class Sprite : public Asset {
public:
    // Creates a sprite of the whole texture, with its pivot at the bottom left. The caller must destroy it.
    static Sprite& Covering(Texture& texture);
    static Sprite& Plain(); // a white square, for images that are created in code

    Ref<Texture> GetTexture() const { return m_texture; }
    const Rect& Area() const { return m_area; }        // in texture coordinates
    Vector2 Size() const { return m_size; }            // in canvas units
    Vector2 Pivot() const { return m_pivot; }          // 0 to 1, from the bottom left
    const Vector4& Border() const { return m_border; } // left, bottom, right, top, in canvas units

private:
    Ref<Texture> m_texture;
    Rect m_area{0, 0, 1, 1};
    Vector2 m_size{1, 1}, m_pivot{0.5f, 0.5f};
    Vector4 m_border;

    DESCRIBE(Sprite, Asset, m_texture, m_area, m_size, m_pivot, m_border)
};

}
