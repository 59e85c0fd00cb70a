/*
 * Builds the basic shapes as Surfaces without normals. The round ones describe a profile as
 * (radius, height) and hand it to Lathe, which turns it into rings of corners. Box, Prism and Tube
 * make their own rings, and AddSkin joins each ring to the next. Rings may shrink to a point or
 * coincide, because AddTriangle drops triangles without area. The order of corners decides which
 * side is visible, so outlines run clockwise and rings keep one direction.
 */
#include "content/meshes/Shapes.h"
#include <numeric>

namespace content::Shapes {
namespace {

using Corner = Surface::Corner;
using Ring = Surface::Ring;

// Takes an angle in whole turns, counterclockwise from +x: 0.25 gives (0, 1) and -0.25 gives (0,
// -1).
Vector2 OnCircle(float turns) { return {std::cos(2 * pi * turns), std::sin(2 * pi * turns)}; }

// Positive if the path a, b, c turns clockwise.
float Clockwise(Vector2 a, Vector2 b, Vector2 c) { return (b.y - a.y) * (c.x - b.x) - (b.x - a.x) * (c.y - b.y); }

// Cuts a clockwise outline into triangles (ear clipping).
std::vector<std::array<int, 3>> Triangulate(const std::vector<Vector2>& outline) {
    // Holds indices instead of points, so that Prism can use the triangles for both its front and
    // its back ring.
    std::vector<int> left(outline.size());
    std::iota(left.begin(), left.end(), 0);
    std::vector<std::array<int, 3>> triangles;
    // Gives up after a full round without an ear, so an outline that crosses itself can't loop
    // forever but may stay partly uncut. A square takes two cuts: corners 3, 0, 1 first, then 1,
    // 2, 3.
    for (std::size_t i = 0, misses = 0; left.size() >= 3 && misses < left.size(); ++i) {
        const std::size_t tip = i % left.size();
        const std::array ear{left[(tip + left.size() - 1) % left.size()], left[tip], left[(tip + 1) % left.size()]};
        const Vector2 a = outline[ear[0]], b = outline[ear[1]], c = outline[ear[2]];
        // The three corners of the ear are skipped by index, as they would count as inside. A
        // point exactly on an edge counts too.
        const auto liesInside = [&](int other) {
            const Vector2 point = outline[other];
            return std::ranges::count(ear, other) == 0 && Clockwise(a, b, point) >= 0 && Clockwise(b, c, point) >= 0 &&
                   Clockwise(c, a, point) >= 0;
        };
        if (Clockwise(a, b, c) < 0 || std::ranges::any_of(left, liesInside)) {
            ++misses;
            continue;
        }
        triangles.push_back(ear);
        left.erase(left.begin() + tip);
        // A cut changes the neighbours of two corners, so corners that failed before may be ears
        // now.
        misses = 0;
    }
    return triangles;
}

// Expects a clockwise outline, whose inside is to the right of each edge. Each corner moves along
// the sum of the two edge normals.
std::vector<Vector2> Inset(const std::vector<Vector2>& outline, float distance) {
    std::vector<Vector2> inner;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const Vector2 in = Normalised(outline[i] - outline[(i + outline.size() - 1) % outline.size()]);
        const Vector2 out = Normalised(outline[(i + 1) % outline.size()] - outline[i]);
        const Vector2 inwards(in.y + out.y, -in.x - out.x);
        // The division moves both edges by exactly `distance`. At a right angle the sum is (1, -1)
        // and the divisor 1; on a straight line the sum is twice the normal and the divisor 2. The
        // minimum of 0.3 keeps sharp tips from shooting far inwards.
        inner.push_back(outline[i] + inwards * distance / std::max(1 + Dot(in, out), 0.3f));
    }
    return inner;
}

// `place` counts in points: 1.5 is halfway between points 1 and 2. Needs at least two points.
Vector4 CatmullRom(std::span<const Vector4> points, float place) {
    // The limit lets the end, where `place` equals `last`, use the last segment with t = 1. Places
    // slightly beyond it continue the same curve.
    const int last = int(points.size()) - 1, index = std::min(int(place), last - 1);
    const Vector4 b = points[index], c = points[index + 1];
    // At the ends, the missing neighbour is the mirror image of the next point. Two points alone
    // therefore give a straight line.
    const Vector4 a = index > 0 ? points[index - 1] : 2.0f * b - c,
                  d = index + 1 < last ? points[index + 2] : 2.0f * c - b;
    const float t = place - index;
    return b + 0.5f * t * (c - a + t * (2.0f * a - 5.0f * b + 4.0f * c - d + t * (3.0f * (b - c) + d - a)));
}

}

void LoadAuthored(ProfilePoint& value, const Authored& data, Loader& loader) {
    if (!data.IsList() || data.items.size() < 2)
        return loader.Mistake(data, "a point of a profile is [x, y] or [x, y, colour]");
    loader.Load(value.point.x, data.items[0]);
    loader.Load(value.point.y, data.items[1]);
    for (const Authored& colour : std::span(data.items).subspan(2)) loader.Load(value.colours.emplace_back(), colour);
}

// A box with round edges is a ball whose eight octants are moved apart.
Surface Box(Vector3 size, float bevel, int bevelSteps) {
    // A larger bevel would make `inner` negative and turn the box inside out. A size of (4, 2, 1)
    // limits it to 0.5.
    bevel = std::min({bevel, size.x / 2, size.y / 2, size.z / 2});
    const Vector3 inner = size / 2.0f - bevel;
    const auto ringAt = [&](float side, Vector2 latitude) {
        Ring ring;
        // Each quarter ends at the angle where the next one starts, but around another corner of
        // `inner`. The quad between them is a flat side of the box.
        for (int quarter = 0; quarter < 4; ++quarter) {
            const Vector2 signs = glm::sign(OnCircle(quarter / 4.0f + 0.125f));
            for (int step = 0; step <= bevelSteps; ++step) {
                const Vector2 around = OnCircle((quarter + float(step) / bevelSteps) / 4) * latitude.x;
                ring.push_back(
                    {inner * Vector3(signs.x, side, signs.y) + Vector3(around.x, latitude.y, around.y) * bevel});
            }
        }
        return ring;
    };
    // With two bevel steps, the rings lie at -90, -45, 0, 0, 45 and 90 degrees. The walls span the
    // two rings at 0.
    std::vector<Ring> rings;
    for (const float side : {-1.0f, 1.0f})
        for (int step = 0; step <= bevelSteps; ++step)
            rings.push_back(ringAt(side, OnCircle((float(step) / bevelSteps + std::min(side, 0.0f)) / 4)));

    Surface surface;
    surface.AddSkin(rings);
    // In the first and last ring, all corners of a quarter fall on one point, so any of them can
    // serve for the flat top and bottom.
    const auto cornerOf = [&](const Ring& ring, int quarter) { return ring[quarter * (bevelSteps + 1)]; };
    const Ring &bottom = rings.front(), &top = rings.back();
    surface.AddQuad(cornerOf(top, 2), cornerOf(top, 3), cornerOf(top, 1), cornerOf(top, 0));
    surface.AddQuad(cornerOf(bottom, 1), cornerOf(bottom, 0), cornerOf(bottom, 2), cornerOf(bottom, 3));
    return surface;
}

Surface Ball(Vector3 radii, int sides) {
    const int rows = std::max(sides * 2 / 3, 2);
    std::vector<Vector2> profile;
    // Half a circle from the bottom pole to the top pole, with radius 1. The transformation below
    // stretches it to `radii`.
    for (int row = 0; row <= rows; ++row) profile.push_back(OnCircle((float(row) / rows - 0.5f) / 2));
    Surface surface = Lathe(profile, sides);
    surface.Transform(MakeMatrix({}, {}, radii));
    return surface;
}

Surface Capsule(float radius, float height, int sides) {
    const int rows = std::max(sides / 4, 2);
    // `height` includes the round ends: radius 1 and height 5 leave 1.5 on each side of the
    // middle. If the height is less than twice the radius, the result is a ball.
    const float straight = std::max(height / 2 - radius, 0.0f);
    std::vector<Vector2> profile;
    for (const float side : {-1.0f, 1.0f})
        for (int row = 0; row <= rows; ++row)
            profile.push_back(OnCircle((float(row) / rows + std::min(side, 0.0f)) / 4) * radius +
                              Vector2(0, side * straight));
    return Lathe(profile, sides);
}

Surface Torus(float radius, float thickness, int sides) {
    const int rows = std::max(sides / 2, 4);
    std::vector<Vector2> profile;
    // The circle starts at the outer edge and goes up first. It runs downwards on the inner side,
    // which makes the faces there look into the hole.
    for (int row = 0; row <= rows; ++row)
        profile.push_back(OnCircle(float(row) / rows) * thickness + Vector2(radius, 0));
    return Lathe(profile, sides);
}

Surface Quad(Vector2 size) {
    const auto corner = [size](Vector2 uv) { return Corner{.position = {(uv - 0.5f) * size, 0}, .uv = uv}; };
    Surface surface;
    surface.AddQuad(corner({0, 0}), corner({1, 0}), corner({0, 1}), corner({1, 1}));
    return surface;
}

Surface Prism(std::vector<Vector2> outline, float depth, float bevel) {
    // Adds up twice the signed area, which is negative for a counterclockwise outline. Triangulate
    // and Inset need a clockwise one.
    float area = 0;
    for (std::size_t i = 0; i < outline.size(); ++i)
        area += Clockwise({}, outline[i], outline[(i + 1) % outline.size()]);
    if (area < 0) std::ranges::reverse(outline);

    const auto ringAt = [](const std::vector<Vector2>& points, float z) {
        Ring ring;
        for (const Vector2& point : points) ring.push_back({{point, z}});
        return ring;
    };
    const std::vector<Vector2> face = Inset(outline, bevel);
    // Depth 1 and bevel 0.1 put the rings at z = -0.5, -0.4, 0.4 and 0.5. Without a bevel, the
    // sloping strips have no area and disappear.
    const float half = depth / 2, rim = std::max(half - bevel, 0.0f);
    const Ring front = ringAt(face, -half), back = ringAt(face, half);
    Surface surface;
    surface.AddSkin({front, ringAt(outline, -rim), ringAt(outline, rim), back});
    // Inset keeps the order of the points, so the indices fit both faces. The back lists them in
    // reverse to be visible from the other side.
    for (const auto& [a, b, c] : Triangulate(outline)) {
        surface.AddTriangle(front[a], front[b], front[c]);
        surface.AddTriangle(back[c], back[b], back[a]);
    }
    return surface;
}

// Starts at the top and goes clockwise, with outer and inner corners in turn. Five points give ten
// corners, 36 degrees apart.
std::vector<Vector2> StarOutline(int points, float outerRadius, float innerRadius) {
    std::vector<Vector2> outline;
    for (int i = 0; i < 2 * points; ++i)
        outline.push_back(OnCircle(0.25f - 0.5f * i / points) * (i % 2 ? innerRadius : outerRadius));
    return outline;
}

Surface Lathe(std::span<const Vector2> profile, int sides) {
    std::vector<Ring> rings;
    for (const Vector2& point : profile) {
        const float v = float(rings.size()) / (profile.size() - 1);
        Ring& ring = rings.emplace_back();
        // The last corner repeats the first, at the other end of the texture.
        for (int side = 0; side <= sides; ++side) {
            // The remainder gives the last corner exactly the position of the first. AddSkin also
            // joins these two, but that quad has no area.
            const Vector2 around = OnCircle(float(side % sides) / sides) * point.x;
            ring.push_back({.position = {around.x, point.y, around.y}, .uv = {float(side) / sides, v}});
        }
    }
    Surface surface;
    surface.AddSkin(rings);
    return surface;
}

Surface Tube(std::span<const Vector4> points, std::span<const std::uint8_t> bones, int sides, int steps) {
    const int last = int(points.size()) - 1;
    std::vector<Ring> rings;
    // Its y axis points along the tube. It turns as little as possible, so that the tube doesn't twist.
    Quaternion frame;
    // Call this in order along the tube, because each ring turns the `frame` of the ring before.
    // `roundness` holds the ring's width and its shift along the tube, both in radii.
    const auto addRing = [&](float place, Vector2 roundness) {
        const Vector4 point = CatmullRom(points, place);
        const Vector3 ahead = Normalised(Vector3(CatmullRom(points, place + 0.01f) - point));
        frame = FromToRotation(frame * Direction::up, ahead) * frame;
        // The same limit as in CatmullRom, so that the last ring belongs fully to the last bone,
        // with a blend of 1.
        const int index = std::min(int(place), last - 1);
        Corner corner;
        if (!bones.empty()) corner = {.bone = bones[index], .nextBone = bones[index + 1], .blend = place - index};
        Ring& ring = rings.emplace_back();
        for (int side = 0; side < sides; ++side) {
            const Vector2 around = OnCircle(float(side) / sides) * roundness.x;
            // The curve can swing below zero between small radii, hence the minimum.
            corner.position =
                Vector3(point) + frame * Vector3(around.x, roundness.y, around.y) * std::max(point.w, 0.0f);
            ring.push_back(corner);
        }
    };
    // The first ring is a single point, one radius behind the start. Three points with four steps
    // give 9 rings, plus two at each end.
    for (const float turns : {-0.25f, -0.125f}) addRing(0, OnCircle(turns));
    for (int step = 0; step <= last * steps; ++step) addRing(float(step) / steps, {1, 0});
    for (const float turns : {0.125f, 0.25f}) addRing(last, OnCircle(turns));
    Surface surface;
    surface.AddSkin(rings);
    return surface;
}

Surface Sweep(std::span<const ProfilePoint> profile, float length, int steps) {
    Surface surface;
    std::vector<Colour> colours{Colours::white};
    for (std::size_t i = 0; i + 1 < profile.size(); ++i) {
        if (!profile[i].colours.empty()) colours = profile[i].colours;
        for (int step = 0; step < steps; ++step) {
            // Both edges of a strip take the colours of its first point, so colours change sharply
            // between strips. The colours of the last point have no effect.
            const auto corner = [&](std::size_t point, int row) {
                return Corner{.position = {profile[point].point, length * row / steps},
                              .uv = {float(point) / (profile.size() - 1), float(row) / steps},
                              .colour = colours[step % colours.size()]};
            };
            surface.AddQuad(corner(i, step), corner(i + 1, step), corner(i, step + 1), corner(i + 1, step + 1));
        }
    }
    return surface;
}

}
