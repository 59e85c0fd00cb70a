#pragma once
#include "engine/graphics/assets/Mesh.h"
#include "engine/maths/Rect.h"
#include <span>
#include <vector>

namespace engine {

// Triangles, three vertices each.
using UiVertices = std::vector<Vertex>;

// Six vertices: bottom left, top left, top right, top right, bottom right, bottom left.
void AddQuad(UiVertices& vertices, const Rect& box, const Rect& uv, Colour32 colour);
Rect BoundsOf(std::span<const Vertex> vertices);
// Adds the last `count` vertices again, and answers with the earlier of the two copies, which is drawn behind.
std::span<Vertex> RepeatLast(UiVertices& vertices, std::size_t count);

// An outline or shadow behind a text fades faster than the text, or it would show through and turn it grey.
constexpr float BackingAlpha(float alpha) { return alpha * alpha * alpha; }

// The points on the side of a line towards which its normal shows.
struct HalfPlane {
    Vector2 point, normal;
};
// Adds what of the triangles lies in all of the half planes (at most four), or inside the box.
void AddClipped(UiVertices& to, std::span<const Vertex> triangles, std::span<const HalfPlane> planes);
void AddClipped(UiVertices& to, std::span<const Vertex> triangles, const Rect& box);

}
