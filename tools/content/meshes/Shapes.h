#pragma once
#include "content/meshes/Surface.h"
#include <span>

// The plain shapes of which models are made. They come without normals, and white unless their points have colours.
namespace content::Shapes {

// A point of a sweep's profile, authored as [x, y], [x, y, colour] or [x, y, colour, colour of every second step].
// The colours hold for the strips from this point on, up to the next point that has some.
struct ProfilePoint {
    Vector2 point;
    std::vector<Colour> colours;
};
void LoadAuthored(ProfilePoint& value, const Authored& data, Loader& loader);

// Around the origin.
Surface Box(Vector3 size, float bevel, int bevelSteps);
Surface Ball(Vector3 radii, int sides);
Surface Capsule(float radius, float height, int sides);
Surface Torus(float radius, float thickness, int sides); // lying flat
Surface Quad(Vector2 size);                              // upright, seen from -z, with the whole picture on it
// An outline in x and y, pulled along z.
Surface Prism(std::vector<Vector2> outline, float depth, float bevel);
std::vector<Vector2> StarOutline(int points, float outerRadius, float innerRadius);

// Pairs of radius and height from bottom to top, turned around y. The picture is wrapped around it once.
Surface Lathe(std::span<const Vector2> profile, int sides);
// A limb with round ends through points with a radius (x, y, z, radius), curved in `steps` between each two.
// Each point may have a bone.
Surface Tube(std::span<const Vector4> points, std::span<const std::uint8_t> bones, int sides, int steps);
// A profile from left to right, seen from above it, drawn from z = 0 to the length.
Surface Sweep(std::span<const ProfilePoint> profile, float length, int steps);

}
