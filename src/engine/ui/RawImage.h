#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

// Shows a texture, or a part of it, stretched over its rectangle.
class RawImage final : public Graphic {
public:
    RawImage() : Graphic(true) {}

    Ref<Texture> GetTexture() const override { return m_texture; }
    void SetTexture(Ref<Texture> texture) { Resize(m_texture, texture); }
    const Rect& Part() const { return m_part; } // the visible part of the texture, in texture coordinates
    void SetPart(const Rect& part) { Restyle(m_part, part); }

    float PreferredSize(Axis axis) override;

protected:
    void BuildVertices(UiVertices& vertices) override;

private:
    Ref<Texture> m_texture;
    Rect m_part{0, 0, 1, 1};

    DESCRIBE(RawImage, Graphic, m_texture, m_part)
};

}
