/*
 * Puts a moved copy in one colour behind a graphic.
 */
#include "engine/ui/effects/Shadow.h"

namespace engine {

REGISTER_TYPE(Shadow);
DOWNLOADABLE(Shadow);

void Shadow::ModifyMesh(UiVertices& vertices) {
    if (Active()) AddCopyBehind(vertices, vertices.size(), m_distance);
}

void Shadow::AddCopyBehind(UiVertices& vertices, std::size_t count, Vector2 offset) const {
    const Colour32 colour = ToColour32(m_colour);
    // The loop changes the earlier vertices, since these are drawn first.
    for (Vertex& vertex : RepeatLast(vertices, count)) {
        // A shadow alpha of 128 on a vertex alpha of 100 gives 50.
        const int alpha = m_useGraphicAlpha ? colour.a * vertex.colour.a / 255 : colour.a;
        vertex.position += Vector3(offset, 0);
        vertex.colour = {colour.r, colour.g, colour.b, std::uint8_t(alpha)};
    }
}

}
