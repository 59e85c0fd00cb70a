/*
 * Draws the chosen part of a texture as one quad; without a texture, the preferred size is 0 and
 * no vertices are added.
 */
#include "engine/ui/RawImage.h"

namespace engine {

REGISTER_TYPE(RawImage);
DOWNLOADABLE(RawImage);

float RawImage::PreferredSize(Axis axis) { return m_texture ? Along(m_texture->Size() * m_part.Size(), axis) : 0; }

void RawImage::BuildVertices(UiVertices& vertices) {
    if (m_texture) AddQuad(vertices, GetRectangle().GetRect(), m_part, ToColour32(GetColour()));
}

}
