/*
 * Places props along splines, either at regular steps or at random. The base class checks the list
 * of splines, makes one storage for each and calculates bounds for a section of knots. The two
 * derived classes add a check of their own settings and turn a stretch of a storage into
 * positions. They get the spline back from the storage's surface through SplineOf.
 */
#include "spare/run/track/scenery/ProceduralMesh_PlacementOnSpline.h"
#include "spare/core/splines/preview/SurfaceDrawer.h"

REGISTER_TYPE(ProceduralMesh_PlacementOnSpline);
REGISTER_TYPE(ProceduralMesh_PlacementOnSplineGrid);
REGISTER_TYPE(ProceduralMesh_PlacementOnSplineRandom);

// The surface must be a Quovell::Spline that holds a spline, because neither the cast nor the
// dereference is checked.
const Quovell::ISpline& ProceduralMesh_PlacementOnSpline::SplineOf(Component& surface) {
    return *static_cast<Quovell::Spline&>(surface).GetSpline();
}

PooledList<const Quovell::SplineRuntimeComponent*> ProceduralMesh_PlacementOnSpline::CentreLines() const {
    PooledList<const Quovell::SplineRuntimeComponent*> lines;
    // Leaves out empty entries, so the result can be shorter than m_splines. GetErrorMessages
    // relies on this.
    for (const Ref<Quovell::Spline>& holder : m_splines)
        if (holder && holder->GetSpline()) lines.push_back(holder->GetSpline().Get());
    return lines;
}

std::vector<std::string> ProceduralMesh_PlacementOnSpline::GetErrorMessages(bool needsPools) const {
    std::vector<std::string> errors = ProceduralMesh_Placement::GetErrorMessages(needsPools);
    // With three entries of which one is empty, 2 < 3 reports the error. An empty list needs its
    // own test, because 0 < 0 is false.
    if (m_splines.empty() || CentreLines().size() < m_splines.size())
        errors.insert(errors.begin(), fmt::format("'{}' has no spline assigned", Name()));
    return errors;
}

void ProceduralMesh_PlacementOnSpline::CreateStorages() {
    for (const Ref<Quovell::Spline>& holder : m_splines) {
        const Quovell::ISpline& spline = SplineOf(*holder);
        // Unlike CentreLines and DrawSurfaces, this loop doesn't skip empty entries: each one must
        // hold a spline. The bounds are in the spline's local space.
        AddStorage(*holder, spline.GetBoundingBox(/*inWorldSpace=*/false), spline.KnotCount(), Section());
    }
}

Bounds ProceduralMesh_PlacementOnSpline::CalculateBounds(Component& surface, LocationGenerator::Section knots) const {
    const Quovell::ISpline& spline = SplineOf(surface);
    // The box starts at the first knot and not at the origin, which would otherwise always be
    // inside it.
    Bounds box{spline.KnotAt(knots.start).Position()};
    // The last knot is included: a section from 2 to 4 covers knots 2, 3 and 4.
    for (int knot = knots.start + 1; knot <= knots.end; ++knot) box.Include(spline.KnotAt(knot).Position());
    return box;
}

void ProceduralMesh_PlacementOnSpline::DrawSurfaces() const {
    for (const Ref<Quovell::Spline>& holder : m_splines)
        if (holder && holder->GetSpline()) Quovell::SurfaceDrawer::Draw(*holder->GetSpline());
}

// A grid

std::vector<std::string> ProceduralMesh_PlacementOnSplineGrid::GetErrorMessages(bool needsPools) const {
    std::vector<std::string> errors = ProceduralMesh_PlacementOnSpline::GetErrorMessages(needsPools);
    // Adds to the errors found so far, so that one call reports problems with the splines and the
    // stride together.
    CheckStride(m_strideZ, errors);
    return errors;
}

void ProceduralMesh_PlacementOnSplineGrid::GenerateLocations(Storage::SubSurface& stretch,
                                                             const Storage& storage) const {
    // Only the z part of the scale counts, as positions on a spline advance in one direction. A
    // stride of 2 with a scale of 1.5 becomes 3.
    const float stride = m_strideZ * StrideScale(storage, m_scaleStride).z;
    GenerateGridLocations(stretch, storage,
                          LocationGenerator::GridPositions(SplineOf(storage.Surface()), stride, stretch.Knots()),
                          m_gapsRatio);
}

// A scatter

float ProceduralMesh_PlacementOnSplineRandom::CalcSplineArea(const Quovell::ISpline& spline,
                                                             LocationGenerator::Section knots) {
    // The result is a length, not an area. The last knot is left out here: a section from 2 to 4
    // adds the lengths of knots 2 and 3, and a section with equal ends gives 0.
    float length = 0;
    for (int knot = knots.start; knot < knots.end; ++knot) length += spline.KnotAt(knot).Length();
    return length;
}

std::vector<std::string> ProceduralMesh_PlacementOnSplineRandom::GetErrorMessages(bool needsPools) const {
    std::vector<std::string> errors = ProceduralMesh_PlacementOnSpline::GetErrorMessages(needsPools);
    CheckCount(m_numMeshes, errors);
    return errors;
}

void ProceduralMesh_PlacementOnSplineRandom::GenerateLocations(Storage::SubSurface& stretch,
                                                               const Storage& storage) const {
    const Quovell::ISpline& spline = SplineOf(storage.Surface());
    const auto scatter = [&](RandomGenerator& random, int count, int) {
        return LocationGenerator::RandomPositions(random, spline, count, stretch.Knots());
    };
    // Measures just this stretch, not the whole spline, to match the range of knots that `scatter`
    // uses.
    const float count =
        CountFor(m_numMeshesType, m_numMeshes, CalcSplineArea(spline, stretch.Knots()), stretch, storage);
    // std::cref passes `scatter` without copying it, so it must outlive its use by
    // GenerateRandomLocations.
    GenerateRandomLocations(stretch, storage, count, m_scaleNumMeshes, std::cref(scatter));
}
