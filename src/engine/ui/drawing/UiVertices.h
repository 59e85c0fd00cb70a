#pragma once
#include "engine/graphics/assets/Mesh.h"
#include "engine/maths/Rect.h"
#include <span>
#include <vector>

namespace engine {

// Vertices of triangles, without an index buffer: every three vertices in a row are one triangle.
using UiVertices = std::vector<Vertex>;

// Adds a rectangle as two triangles: bottom left, top left, top right; and top right, bottom right, bottom left.
void AddQuad(UiVertices& vertices, const Rect& box, const Rect& uv, Colour32 colour);
Rect BoundsOf(std::span<const Vertex> vertices);
// Adds a copy of the last `count` vertices. Returns the originals, which are drawn behind the copy.
std::span<Vertex> RepeatLast(UiVertices& vertices, std::size_t count);

// Returns the alpha for the outline or shadow of a text. It must fade faster than the text, or it would show through
// and turn the text grey.
constexpr float BackingAlpha(float alpha) { return alpha * alpha * alpha; }

// The half of a plane on one side of a line. The line goes through `point`, and `normal` points into this half.
struct HalfPlane {
    Vector2 point, normal;
};
// Adds the parts of the triangles that lie in all of the half planes. At most four half planes are allowed.
void AddClipped(UiVertices& to, std::span<const Vertex> triangles, std::span<const HalfPlane> planes);
// Adds the parts of the triangles that lie inside the box.
void AddClipped(UiVertices& to, std::span<const Vertex> triangles, const Rect& box);

}
