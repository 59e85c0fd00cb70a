/*
 * Mirrors vertices about the middle of the mesh's bounds: with x from 10 to 30, 15 becomes 10 + 30
 * - 15 = 25.
 */
#include "common/ui/effects/Flip.h"

REGISTER_TYPE(Flip);
DOWNLOADABLE(Flip);

void Flip::ModifyMesh(UiVertices& vertices) {
    if (vertices.empty()) return;
    const Rect box = BoundsOf(vertices);
    for (Vertex& vertex : vertices) {
        if (flipHorizontal) vertex.position.x = box.x + box.XMax() - vertex.position.x;
        if (flipVertical) vertex.position.y = box.y + box.YMax() - vertex.position.y;
    }
}
