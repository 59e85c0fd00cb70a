#pragma once
#include "core/maths/LightweightTransform.h"

namespace engine {
class Mesh;
}
namespace Quovell {
class IRibbon;
class SplineRuntimeComponent;
}

// Lays out places on a surface, in its own space: in rows, or scattered.
namespace LocationGenerator {

// Across a ribbon: from -1 at its left edge to 1 at its right; or by the distance from its centre.
ENUMERATION(BiasType, WidthRatio, WorldUnit)
// Where in a band most are scattered.
ENUMERATION(BiasDensity, Even, Left, Right, Edge, Center)

constexpr int WholeSurface = -1; // as an end knot
constexpr float BiasLeftEdge = -1, BiasCentre = 0, BiasRightEdge = 1, BiasRange = 2;

using Positions = PooledList<LightweightTransform>;

// The segments from one knot up to another.
struct Section {
    int start = 0, end = WholeSurface;
};

// A part of a ribbon's width.
struct Band {
    float min = BiasLeftEdge, max = BiasRightEdge;
    BiasType type = BiasType::WidthRatio;
};

float GetTBias(RandomGenerator& random, float biasMin, float biasRange, BiasDensity biasDensity);
// From a distance to a share of that side's width, which stops at the edge.
float ConvertBiasToRatio(float bias, float leftWidth, float rightWidth);

// Each segment gets its share of the count.
Positions RandomPositions(RandomGenerator& random, const Quovell::SplineRuntimeComponent& spline, int count,
                          Section section);
// A band wholly beyond the left edge gives nothing; one beyond the right edge lines up on it.
Positions RandomPositions(RandomGenerator& random, const Quovell::IRibbon& ribbon, int count, Band band,
                          BiasDensity density, bool outsideTheBand, Section section);
// Evenly by area, each standing upright on its triangle.
Positions RandomPositions(RandomGenerator& random, const Mesh& mesh, int count);

// Rows count from half a stride behind the very first knot, whatever the section; columns from the centre outwards.
Positions GridPositions(const Quovell::SplineRuntimeComponent& spline, float strideZ, Section section);
Positions GridPositions(const Quovell::IRibbon& ribbon, float strideZ, float strideX, Band band, Section section);

}
