/*
 * Finds positions for props along splines, between a start knot and an end knot. It follows the
 * same path as the placement on ribbons, but without a width: there is one stride instead of two,
 * no band for a type of prop, and a length in place of the area.
 */
#include "run/track/scenery/ProceduralMesh_PlacementOnSpline.h"

REGISTER_TYPE(ProceduralMesh_PlacementOnSpline);
REGISTER_TYPE(ProceduralMesh_PlacementOnSplineGrid);
REGISTER_TYPE(ProceduralMesh_PlacementOnSplineRandom);

// The cast is unchecked: `surface` must be a Quovell::Spline whose GetSpline() is not null.
const Quovell::ISpline& ProceduralMesh_PlacementOnSpline::SplineOf(Component& surface) {
    return *static_cast<Quovell::Spline&>(surface).GetSpline();
}

ProceduralMesh_PlacementOnSpline::HeldSurfaces ProceduralMesh_PlacementOnSpline::Surfaces() const {
    HeldSurfaces surfaces;
    for (const Ref<Quovell::Spline>& holder : m_splines) {
        const Ref<Quovell::ISpline> spline = holder ? holder->GetSpline() : nullptr;
        // A spline is its own middle line, so it fills both `surface` and `centre`. An empty
        // reference gives an entry of null pointers, which GetErrorMessages() reports.
        surfaces.push_back({holder.Get(), spline.Get(), spline.Get()});
    }
    return surfaces;
}

Bounds ProceduralMesh_PlacementOnSpline::CalculateBounds(Component& surface, LocationGenerator::Section knots) const {
    const Quovell::ISpline& spline = SplineOf(surface);
    Bounds box{spline.KnotAt(knots.start).Position()};
    // The box already contains the start knot, so the loop begins one knot later. It includes
    // knots.end, where the last segment finishes.
    for (int knot = knots.start + 1; knot <= knots.end; ++knot) box.Include(spline.KnotAt(knot).Position());
    return box;
}

void ProceduralMesh_PlacementOnSplineGrid::GenerateLocations(Storage::SubSurface& stretch,
                                                             const Storage& storage) const {
    // Only z matters, the direction along the spline. With a z scale of 4 and m_scaleStride off, a
    // stride of 2 becomes 0.5.
    const float stride = m_strideZ * StrideScale(storage, m_scaleStride).z;
    GenerateGridLocations(stretch, storage,
                          LocationGenerator::GridPositions(SplineOf(storage.Surface()), stride, stretch.Knots()),
                          m_gapsRatio);
}

float ProceduralMesh_PlacementOnSplineRandom::CalcSplineArea(const Quovell::ISpline& spline,
                                                             LocationGenerator::Section knots) {
    float length = 0;
    // A knot's Length() stands for the segment that begins there, so knots.end is left out. Knots
    // 0 to 3 with lengths 10, 12 and 8 give 30.
    for (int knot = knots.start; knot < knots.end; ++knot) length += spline.KnotAt(knot).Length();
    return length;
}

void ProceduralMesh_PlacementOnSplineRandom::GenerateLocations(Storage::SubSurface& stretch,
                                                               const Storage& storage) const {
    const Quovell::ISpline& spline = SplineOf(storage.Surface());
    // The type index is ignored, because the types of prop have no bands that would tell their
    // positions apart.
    const auto scatter = [&](RandomGenerator& random, int count, int) {
        return LocationGenerator::RandomPositions(random, spline, count, stretch.Knots());
    };
    // The length takes the place of the area: with PerMetreSquare, 0.5 props over a length of 30
    // give 15.
    const float count =
        CountFor(m_numMeshesType, m_numMeshes, CalcSplineArea(spline, stretch.Knots()), stretch, storage);
    GenerateRandomLocations(stretch, storage, count, m_scaleNumMeshes, std::cref(scatter));
}
