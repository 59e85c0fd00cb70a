/*
 * Adds four moved copies behind a graphic.
 */
#include "engine/ui/effects/Outline.h"

namespace engine {

REGISTER_TYPE(Outline);
DOWNLOADABLE(Outline);

void Outline::ModifyMesh(UiVertices& vertices) {
    if (!Active()) return;
    // Fixed before the loop, so every round copies the untouched graphic and not the earlier
    // copies.
    const std::size_t count = vertices.size();
    for (const Vector2& diagonal : {Vector2(1, 1), {1, -1}, {-1, 1}, {-1, -1}})
        AddCopyBehind(vertices, count, Distance() * diagonal);
}

}
