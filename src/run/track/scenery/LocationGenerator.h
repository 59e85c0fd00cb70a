#pragma once
#include "core/maths/LightweightTransform.h"

namespace engine {
class Mesh;
}
namespace Quovell {
class IRibbon;
class SplineRuntimeComponent;
}

// Calculates positions for props on a surface, in rows or at random. Results are in the surface's own space.
namespace LocationGenerator {

// How to measure a position across a ribbon: as a ratio from -1 (left edge) to 1 (right edge), or as the distance from
// the centre.
ENUMERATION(BiasType, WidthRatio, WorldUnit)
// Where most of the scattered props stand on their strip of ground. Even: everywhere alike. Edge: at both edges.
ENUMERATION(BiasDensity, Even, Left, Right, Edge, Center)

constexpr int WholeSurface = -1; // value for Section::end: the section reaches to the end of the surface
constexpr float BiasLeftEdge = -1, BiasCentre = 0, BiasRightEdge = 1, BiasRange = 2;

using Positions = PooledList<LightweightTransform>;

// A part of a spline, from one knot to a later one.
struct Section {
    int start = 0, end = WholeSurface;
};

// Limits props to a part of the width of a ribbon (a strip of ground).
struct Band {
    float min = BiasLeftEdge, max = BiasRightEdge;
    BiasType type = BiasType::WidthRatio;
};

float GetTBias(RandomGenerator& random, float biasMin, float biasRange, BiasDensity biasDensity);
// Converts a distance from the centre to a ratio between -1 (left edge) and 1 (right edge).
float ConvertBiasToRatio(float bias, float leftWidth, float rightWidth);

// Scatters positions along a spline, equally many on each segment.
Positions RandomPositions(RandomGenerator& random, const Quovell::SplineRuntimeComponent& spline, int count,
                          Section section);
// Scatters positions over a ribbon, but only within `band`, which is a part of the ribbon's width. If `outsideTheBand`
// is true, scatters them only outside `band`.
Positions RandomPositions(RandomGenerator& random, const Quovell::IRibbon& ribbon, int count, Band band,
                          BiasDensity density, bool outsideTheBand, Section section);
// Scatters positions on a mesh, evenly by area. Each position's up axis is the normal of its triangle.
Positions RandomPositions(RandomGenerator& random, const Mesh& mesh, int count);

// Returns positions in equal steps along the spline, starting half a step after its first knot. Leaves out positions
// outside the section.
Positions GridPositions(const Quovell::SplineRuntimeComponent& spline, float strideZ, Section section);
// Returns positions for props in a grid on the ribbon: rows `strideZ` apart, and columns `strideX` apart, from the
// centre line to both sides.
Positions GridPositions(const Quovell::IRibbon& ribbon, float strideZ, float strideX, Band band, Section section);

}
