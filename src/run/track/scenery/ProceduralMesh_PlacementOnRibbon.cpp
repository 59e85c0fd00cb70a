/*
 * Finds positions for props on ribbons, between a start knot and an end knot. Surfaces() hands the
 * ribbons to the base class, and CalculateBounds() measures a section by its edges. The two
 * GenerateLocations() methods then get the ribbon back from the storage and pass on either a
 * regular grid or a function that scatters props. Both work on one stretch at a time.
 */
#include "run/track/scenery/ProceduralMesh_PlacementOnRibbon.h"

REGISTER_TYPE(ProceduralMesh_PlacementOnRibbon);
REGISTER_TYPE(ProceduralMesh_PlacementOnRibbonGrid);
REGISTER_TYPE(ProceduralMesh_PlacementOnRibbonRandom);

using enum Quovell::RibbonAlignment;

// The cast is unchecked: `surface` must be a Quovell::Ribbon whose GetRibbon() is not null.
const Quovell::IRibbon& ProceduralMesh_PlacementOnRibbon::RibbonOf(Component& surface) {
    return *static_cast<Quovell::Ribbon&>(surface).GetRibbon();
}

ProceduralMesh_PlacementOnRibbon::HeldSurfaces ProceduralMesh_PlacementOnRibbon::Surfaces() const {
    HeldSurfaces surfaces;
    // Empty references also get an entry, with null pointers, so that GetErrorMessages() can
    // notice them.
    for (const Ref<Quovell::Ribbon>& holder : m_ribbons) {
        const Ref<Quovell::IRibbon> ribbon = holder ? holder->GetRibbon() : nullptr;
        surfaces.push_back({holder.Get(), ribbon.Get(), ribbon ? &ribbon->Centre() : nullptr});
    }
    return surfaces;
}

Bounds ProceduralMesh_PlacementOnRibbon::CalculateBounds(Component& surface, LocationGenerator::Section knots) const {
    const Quovell::IRibbon& ribbon = RibbonOf(surface);
    // The box starts at a point of the ribbon, so it contains nothing that lies outside the
    // section.
    Bounds box{ribbon.KnotAt(knots.start, Center).Position()};
    // Includes knots.end, because the last segment reaches as far as that knot. The edges are used
    // because they lie farther out than the centre.
    for (int knot = knots.start; knot <= knots.end; ++knot)
        for (const auto edge : {Left, Right}) box.Include(ribbon.KnotAt(knot, edge).Position());
    return box;
}

void ProceduralMesh_PlacementOnRibbonGrid::GenerateLocations(Storage::SubSurface& stretch,
                                                             const Storage& storage) const {
    // The axes are scaled separately: z along the ribbon and x across it. With a local scale of
    // (2, 1, 4) and m_scaleStride off, strides of 2 become 1 across and 0.5 along.
    const Vector3 scale = StrideScale(storage, m_scaleStride);
    GenerateGridLocations(stretch, storage,
                          LocationGenerator::GridPositions(RibbonOf(storage.Surface()), m_strideZ * scale.z,
                                                           m_strideX * scale.x, {m_biasMin, m_biasMax, m_biasType},
                                                           stretch.Knots()),
                          m_gapsRatio);
}

// Calculates the area with the trapezoid rule.
float ProceduralMesh_PlacementOnRibbonRandom::CalculateRibbonArea(const Quovell::IRibbon& ribbon,
                                                                  LocationGenerator::Section knots) {
    // Adds the two halves, so the width is also right where the centre is not midway between the
    // edges.
    const auto widthAt = [&](int knot) {
        const Vector3 centre = ribbon.KnotAt(knot, Center).Position();
        return Distance(centre, ribbon.KnotAt(knot, Left).Position()) +
               Distance(centre, ribbon.KnotAt(knot, Right).Position());
    };
    float area = 0;
    // Stops before knots.end, since each step covers the segment from `knot` to `knot + 1`. Widths
    // of 4 and 6 with a length of 10 add (4 + 6) / 2 * 10 = 50. If start and end are equal, the
    // area is 0.
    for (int knot = knots.start; knot < knots.end; ++knot)
        area += (widthAt(knot) + widthAt(knot + 1)) / 2 * ribbon.KnotAt(knot, Center).Length();
    return area;
}

void ProceduralMesh_PlacementOnRibbonRandom::GenerateLocations(Storage::SubSurface& stretch,
                                                               const Storage& storage) const {
    const Quovell::IRibbon& ribbon = RibbonOf(storage.Surface());
    // The band and its density belong to the type of prop, so positions are drawn per type.
    // `typeIndex` must be a valid index into m_meshTypes.
    const auto scatter = [&](RandomGenerator& random, int count, int typeIndex) {
        const ProceduralMesh_TypeRibbonRandom& type = m_meshTypes[typeIndex];
        return LocationGenerator::RandomPositions(random, ribbon, count,
                                                  {type.m_biasMin, type.m_biasMax, type.m_biasType}, type.m_biasDensity,
                                                  type.m_inverseBias, stretch.Knots());
    };
    // The area affects the result only for PerMetreSquare; the other units count segments.
    const float count =
        CountFor(m_numMeshesType, m_numMeshes, CalculateRibbonArea(ribbon, stretch.Knots()), stretch, storage);
    // The function captures local variables by reference and is itself passed by reference, so it
    // must not be used after this call.
    GenerateRandomLocations(stretch, storage, count, m_scaleNumMeshes, std::cref(scatter));
}
