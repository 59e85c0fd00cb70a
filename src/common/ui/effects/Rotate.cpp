/*
 * Gives each vertex the position of another corner but leaves its other data alone, which turns
 * the picture.
 */
#include "common/ui/effects/Rotate.h"
#include <array>

REGISTER_TYPE(Rotate);
DOWNLOADABLE(Rotate);

void Rotate::ModifyMesh(UiVertices& vertices) {
    constexpr std::array cornerOfVertex{0, 1, 2, 2, 3, 0};
    if (!Active() || vertices.size() != cornerOfVertex.size()) return;
    // Copied first, because the loop overwrites the positions it would otherwise read.
    const std::array corners{vertices[0].position, vertices[1].position, vertices[2].position, vertices[4].position};
    // With Quarter, vertex 4 at corner 3 wraps to (3 + 1) % 4 = 0.
    for (std::size_t i = 0; i < vertices.size(); ++i)
        vertices[i].position = corners[(cornerOfVertex[i] + int(rotation)) % corners.size()];
}
