#pragma once
#include "content/meshes/Surface.h"
#include <span>

// The basic shapes of models. They have no normals yet, and are white unless their points have colours.
namespace content::Shapes {

// A point of a profile that is extruded along z. In content, it is written as [x, y], [x, y, colour] or [x, y, colour,
// colour]. Two colours alternate along z. A point without a colour has the colours of the point before.
struct ProfilePoint {
    Vector2 point;
    std::vector<Colour> colours;
};
void LoadAuthored(ProfilePoint& value, const Authored& data, Loader& loader);

// Box, Ball, Capsule, Torus and Quad are centred on the origin.
Surface Box(Vector3 size, float bevel, int bevelSteps);
Surface Ball(Vector3 radii, int sides);
Surface Capsule(float radius, float height, int sides);
Surface Torus(float radius, float thickness, int sides); // lies flat
Surface Quad(Vector2 size);                              // upright, visible from -z; shows the whole texture
// Extrudes an outline in x and y along z.
Surface Prism(std::vector<Vector2> outline, float depth, float bevel);
std::vector<Vector2> StarOutline(int points, float outerRadius, float innerRadius);

// Turns a profile around the y axis. Its points are (radius, height), from bottom to top. The texture goes around once.
Surface Lathe(std::span<const Vector2> profile, int sides);
// Makes a limb with round ends through points (x, y, z, radius), with `steps` segments from each point to the next.
// `bones` is empty, or has one bone for each point.
Surface Tube(std::span<const Vector4> points, std::span<const std::uint8_t> bones, int sides, int steps);
// Extrudes a profile from z = 0 to `length`. Its points go from left to right, seen from the visible side.
Surface Sweep(std::span<const ProfilePoint> profile, float length, int steps);

}
