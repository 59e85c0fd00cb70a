/*
 * Builds, copies, measures and clips lists of triangles. AddClipped() treats each triangle as a
 * polygon, cuts it by one half plane after the other and splits what is left into triangles again.
 * The version for a box only describes the four edges as half planes. New vertices go to the end
 * of the list, and later triangles are drawn over earlier ones, which is why RepeatLast() hands
 * back the earlier of the two copies.
 */
#include "engine/ui/drawing/UiVertices.h"
#include <algorithm>
#include <array>

namespace engine {
namespace {

// A triangle that has been clipped by half planes. Each half plane adds at most one corner.
struct Polygon {
    void Add(const Vertex& corner) {
        if (count < corners.size()) corners[count++] = corner;
    }

    // Three corners plus one for each of four half planes makes 7.
    std::array<Vertex, 8> corners;
    std::size_t count = 0;
};

// Positive inside the half plane, negative outside and 0 on the line.
float DepthIn(const HalfPlane& plane, const Vertex& vertex) {
    return glm::dot(Vector2(vertex.position) - plane.point, plane.normal);
}

Vertex Between(const Vertex& from, const Vertex& to, float share) {
    return {.position = glm::mix(from.position, to.position, share),
            .uv = glm::mix(from.uv, to.uv, share),
            .colour = ToColour32(Lerp(ToColour(from.colour), ToColour(to.colour), share))};
}

Polygon Cut(const Polygon& polygon, const HalfPlane& plane) {
    Polygon kept;
    for (std::size_t i = 0; i < polygon.count; ++i) {
        const Vertex &from = polygon.corners[i], &to = polygon.corners[(i + 1) % polygon.count];
        const float fromDepth = DepthIn(plane, from), toDepth = DepthIn(plane, to);
        if (fromDepth >= 0) kept.Add(from);
        // Depths of 3 and -1 give a share of 3 / 4. A corner exactly on the line has been kept
        // already and adds no second one.
        if (fromDepth * toDepth < 0) kept.Add(Between(from, to, fromDepth / (fromDepth - toDepth)));
    }
    return kept;
}

}

void AddQuad(UiVertices& vertices, const Rect& box, const Rect& uv, Colour32 colour) {
    const Vertex bottomLeft{.position = {box.Min(), 0}, .uv = uv.Min(), .colour = colour};
    const Vertex topLeft{.position = {box.x, box.YMax(), 0}, .uv = {uv.x, uv.YMax()}, .colour = colour};
    const Vertex topRight{.position = {box.Max(), 0}, .uv = uv.Max(), .colour = colour};
    const Vertex bottomRight{.position = {box.XMax(), box.y, 0}, .uv = {uv.XMax(), uv.y}, .colour = colour};
    vertices.insert(vertices.end(), {bottomLeft, topLeft, topRight, topRight, bottomRight, bottomLeft});
}

// Adds nothing if there would be too many vertices: downloaded content may contain any number of effects, and each
// effect adds vertices.
std::span<Vertex> RepeatLast(UiVertices& vertices, std::size_t count) {
    constexpr std::size_t mostVertices = 500'000;
    if (vertices.size() + count > mostVertices) return {};
    // There must be at least `count` vertices.
    const std::size_t first = vertices.size() - count;
    vertices.resize(vertices.size() + count);
    // Taken after resize(), which may move the vertices.
    const std::span<Vertex> behind = std::span(vertices).subspan(first, count);
    std::ranges::copy(behind, vertices.end() - count);
    return behind;
}

Rect BoundsOf(std::span<const Vertex> vertices) {
    // Without this, the infinite start values would be returned as a box.
    if (vertices.empty()) return {};
    Vector2 min(infinity), max(-infinity);
    for (const Vertex& vertex : vertices) {
        min = glm::min(min, Vector2(vertex.position));
        max = glm::max(max, Vector2(vertex.position));
    }
    return Rect::FromMinMax(min, max);
}

void AddClipped(UiVertices& to, std::span<const Vertex> triangles, std::span<const HalfPlane> planes) {
    for (std::size_t first = 0; first + 3 <= triangles.size(); first += 3) {
        Polygon polygon{{triangles[first], triangles[first + 1], triangles[first + 2]}, 3};
        for (const HalfPlane& plane : planes) {
            const auto outside = [&](const Vertex& corner) { return DepthIn(plane, corner) < 0; };
            if (std::ranges::any_of(std::span(polygon.corners).first(polygon.count), outside))
                polygon = Cut(polygon, plane);
        }
        // Makes a fan around the first corner: 5 corners become 3 triangles, and fewer than 3
        // become none.
        for (std::size_t i = 2; i < polygon.count; ++i)
            to.insert(to.end(), {polygon.corners[0], polygon.corners[i - 1], polygon.corners[i]});
    }
}

void AddClipped(UiVertices& to, std::span<const Vertex> triangles, const Rect& box) {
    // Each normal points into the box.
    const HalfPlane edges[] = {{box.Min(), {1, 0}}, {box.Min(), {0, 1}}, {box.Max(), {-1, 0}}, {box.Max(), {0, -1}}};
    AddClipped(to, triangles, edges);
}

}
