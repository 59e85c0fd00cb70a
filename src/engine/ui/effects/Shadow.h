#pragma once
#include "engine/ui/effects/MeshEffect.h"

namespace engine {

// Draws a shadow behind the object's graphic: a copy in one colour, moved by Distance(). Base of all effects that draw
// such copies.
class Shadow : public MeshEffect {
public:
    Colour GetColour() const { return m_colour; }
    void SetColour(Colour colour) { Write(m_colour, colour); }
    Vector2 Distance() const { return m_distance; }
    void SetDistance(Vector2 distance) { Write(m_distance, distance); }

    void ModifyMesh(UiVertices& vertices) override;

protected:
    // Adds a copy of the last `count` vertices, moved by the offset and in the shadow's colour. The copy is drawn
    // behind the originals.
    void AddCopyBehind(UiVertices& vertices, std::size_t count, Vector2 offset) const;

private:
    Colour m_colour = Colours::black.WithAlpha(0.5f);
    Vector2 m_distance{1, -1};
    bool m_useGraphicAlpha = true;

    DESCRIBE(Shadow, MeshEffect, m_colour, m_distance, m_useGraphicAlpha)
};

}
