#include "run/track/scenery/LocationGenerator.h"
#include "core/splines/ribbon/IRibbon.h"
#include "engine/graphics/assets/Mesh.h"
#include <numeric>

namespace LocationGenerator {
namespace {

using Quovell::LinearRatio;
using Quovell::RibbonAlignment;

// Weights for scattering props, one for each eighth of a surface's width. A higher weight means more props.
using ZoneWeights = std::array<int, 8>;
constexpr ZoneWeights LeftBias{15, 11, 7, 5, 3, 2, 1, 1}, RightBias{1, 1, 2, 3, 5, 7, 11, 15};
constexpr ZoneWeights EdgeBias{12, 5, 2, 1, 1, 2, 5, 12}, CenterBias{1, 2, 5, 12, 12, 5, 2, 1};

const ZoneWeights& WeightsOf(BiasDensity density) {
    switch (density) {
    case BiasDensity::Left: return LeftBias;
    case BiasDensity::Right: return RightBias;
    case BiasDensity::Edge: return EdgeBias;
    case BiasDensity::Center: return CenterBias;
    default: throw std::out_of_range("biasDensity");
    }
}

// Turns a random number (0 to 1) into a position across a strip of ground, from 0 (left edge) to 1 (right edge).
// Positions with a higher weight are more likely.
float WeightedShare(const ZoneWeights& weights, float draw) {
    const float place = draw * std::reduce(weights.begin(), weights.end());
    std::size_t zone = 0;
    for (int entry = int(place); zone + 1 < weights.size() && entry >= weights[zone]; ++zone) entry -= weights[zone];
    return (zone + place - std::floor(place)) / weights.size();
}

float Draw(RandomGenerator& random) { return float(random.NextDouble()); }

int EndOf(Section section, int knotCount) { return section.end == WholeSurface ? knotCount - 1 : section.end; }

LinearRatio DrawPlace(RandomGenerator& random, int index, int count, Section section, int knotCount) {
    return {section.start + index * (EndOf(section, knotCount) - section.start) / count, Draw(random)};
}

// Calls `lay` with the position of each row of props along the spline. A row exactly on a knot belongs to the segment
// before the knot.
void ForEachRow(const Quovell::SplineRuntimeComponent& spline, float stride, Section section, const auto& lay) {
    float ahead = stride / 2;
    for (int knot = 0; knot < EndOf(section, spline.KnotCount()) && stride > 0; ++knot) {
        const float length = spline.KnotAt(knot).Length();
        for (; ahead <= length; ahead += stride)
            if (knot >= section.start) lay(LinearRatio{knot, ahead / length});
        ahead -= length;
    }
}

// A line across a ribbon, from edge to edge.
struct CrossSection {
    CrossSection(const Quovell::IRibbon& ribbon, LinearRatio place)
        : left(ribbon[RibbonAlignment::Left].GetLocalTransformFromLinearRatio(place)),
          centre(ribbon.Centre().GetLocalTransformFromLinearRatio(place)),
          right(ribbon[RibbonAlignment::Right].GetLocalTransformFromLinearRatio(place)),
          leftWidth(Distance(centre.Location(), left.Location())),
          rightWidth(Distance(centre.Location(), right.Location())) {}

    LightweightTransform At(float ratio) const {
        const LightweightTransform& edge = ratio < 0 ? left : right;
        return {LerpUnclamped(centre.Location(), edge.Location(), std::abs(ratio)),
                Slerp(centre.Orientation(), edge.Orientation(), std::abs(ratio))};
    }
    Band AsRatios(Band band) const {
        if (band.type == BiasType::WidthRatio) return band;
        return {ConvertBiasToRatio(band.min, leftWidth, rightWidth),
                ConvertBiasToRatio(band.max, leftWidth, rightWidth)};
    }

    LightweightTransform left, centre, right;
    float leftWidth, rightWidth;
};

float DrawAcross(RandomGenerator& random, Band band, BiasDensity density, bool outside) {
    const float width = band.max - band.min;
    if (!outside) return GetTBias(random, band.min, width, density);
    const float ratio = GetTBias(random, BiasLeftEdge, BiasRange - width, density);
    return ratio > band.min ? ratio + width : ratio;
}

using Triangle = std::array<Vector3, 3>;

Triangle TriangleOf(const MeshData& mesh, std::size_t number) {
    const auto corner = [&](std::size_t i) {
        return mesh.vertices[mesh.indices.empty() ? i : mesh.indices[i]].position;
    };
    return {corner(3 * number), corner(3 * number + 1), corner(3 * number + 2)};
}

PooledList<float> GetTriSizes(const Mesh& mesh) {
    PooledList<float> areas(mesh.Whole().count / 3);
    for (std::size_t i = 0; i < areas.size(); ++i) {
        const auto [a, b, c] = TriangleOf(mesh.Data(), i);
        areas[i] = Length(Cross(b - a, c - a)) / 2;
    }
    return areas;
}

}

float GetTBias(RandomGenerator& random, float biasMin, float biasRange, BiasDensity biasDensity) {
    const float draw = Draw(random);
    return biasMin +
           biasRange * (biasDensity == BiasDensity::Even ? draw : WeightedShare(WeightsOf(biasDensity), draw));
}

float ConvertBiasToRatio(float bias, float leftWidth, float rightWidth) {
    const float width = bias < 0 ? leftWidth : rightWidth;
    return width > 0 ? Clamp(bias / width, BiasLeftEdge, BiasRightEdge) : BiasCentre;
}

Positions RandomPositions(RandomGenerator& random, const Quovell::SplineRuntimeComponent& spline, int count,
                          Section section) {
    Positions positions;
    for (int i = 0; i < count; ++i)
        positions.push_back(
            spline.GetLocalTransformFromLinearRatio(DrawPlace(random, i, count, section, spline.KnotCount())));
    return positions;
}

Positions RandomPositions(RandomGenerator& random, const Quovell::IRibbon& ribbon, int count, Band band,
                          BiasDensity density, bool outsideTheBand, Section section) {
    Positions positions;
    for (int i = 0; i < count; ++i) {
        const CrossSection across(ribbon, DrawPlace(random, i, count, section, ribbon.KnotCount()));
        // Place no prop where the band lies beyond the left edge of the ribbon.
        if (band.type == BiasType::WorldUnit && std::max(band.min, band.max) < -across.leftWidth) continue;
        positions.push_back(across.At(DrawAcross(random, across.AsRatios(band), density, outsideTheBand)));
    }
    return positions;
}

Positions RandomPositions(RandomGenerator& random, const Mesh& mesh, int count) {
    PooledList<float> areaUpTo = GetTriSizes(mesh);
    std::partial_sum(areaUpTo.begin(), areaUpTo.end(), areaUpTo.begin());
    Positions positions;
    for (int i = 0; i < count && !areaUpTo.empty(); ++i) {
        const auto drawn = std::ranges::lower_bound(areaUpTo, float(random.NextDouble() * areaUpTo.back()));
        const auto [a, b, c] = TriangleOf(mesh.Data(), drawn - areaUpTo.begin());
        Vector2 shares{Draw(random), Draw(random)};
        // Mirror a point outside the triangle into the triangle.
        if (shares.x + shares.y >= 1) shares = 1.0f - shares;
        positions.emplace_back(a + (b - a) * shares.x + (c - a) * shares.y,
                               FromToRotation(Direction::up, Normalised(Cross(b - a, c - a))));
    }
    return positions;
}

Positions GridPositions(const Quovell::SplineRuntimeComponent& spline, float strideZ, Section section) {
    Positions positions;
    ForEachRow(spline, strideZ, section,
               [&](LinearRatio row) { positions.push_back(spline.GetLocalTransformFromLinearRatio(row)); });
    return positions;
}

Positions GridPositions(const Quovell::IRibbon& ribbon, float strideZ, float strideX, Band band, Section section) {
    Positions positions;
    ForEachRow(ribbon.Centre(), strideZ, section, [&](LinearRatio row) {
        const CrossSection across(ribbon, row);
        const Band ratios = across.AsRatios(band);
        const auto layColumns = [&](float side, float width, float nearest, float farthest) {
            if (strideX <= 0 || width <= 0) return;
            for (int column = 1; column * strideX / width <= farthest; ++column)
                if (const float ratio = column * strideX / width; ratio >= nearest)
                    positions.push_back(across.At(side * ratio));
        };
        if (band.min <= BiasCentre && band.max >= BiasCentre) positions.push_back(across.centre);
        layColumns(BiasRightEdge, across.rightWidth, ratios.min, ratios.max);
        layColumns(BiasLeftEdge, across.leftWidth, -ratios.max, -ratios.min);
    });
    return positions;
}

}
