/*
 * Does the work that placements on ribbons and on splines have in common. The derived classes
 * supply their surfaces through Surfaces(), and this code turns these into storages, centre lines
 * and error messages. When a derived class generates locations, it comes back here for CountFor()
 * or StrideScale(), which convert the configured amounts to the stretch and to the surface's
 * scale.
 */
#include "run/track/scenery/ProceduralMesh_PlacementOnKnotSurface.h"
#include "core/splines/spline/ISpline.h"

REGISTER_TYPE(ProceduralMesh_PlacementOnKnotSurface);

PooledList<const Quovell::SplineRuntimeComponent*> ProceduralMesh_PlacementOnKnotSurface::CentreLines() const {
    PooledList<const Quovell::SplineRuntimeComponent*> lines;
    for (const HeldSurface& held : Surfaces())
        if (held.centre) lines.push_back(held.centre);
    return lines;
}

std::vector<std::string> ProceduralMesh_PlacementOnKnotSurface::GetErrorMessages(bool needsPools) const {
    std::vector<std::string> errors = ProceduralMesh_Placement::GetErrorMessages(needsPools);
    const HeldSurfaces surfaces = Surfaces();
    // An empty list needs its own test, because all_of() returns true for it. The message goes to
    // the front, before the errors of the base class.
    if (surfaces.empty() || !std::ranges::all_of(surfaces, &HeldSurface::surface))
        errors.insert(errors.begin(), fmt::format("'{}' has no {} assigned", Name(), SurfaceName()));
    CheckAmounts(errors);
    return errors;
}

void ProceduralMesh_PlacementOnKnotSurface::CreateStorages() {
    // Needs a holder, a surface and a centre in each entry, since all three are dereferenced.
    // GetErrorMessages() reports entries without a surface.
    for (const HeldSurface& held : Surfaces())
        AddStorage(*held.holder, held.surface->GetBoundingBox(/*inWorldSpace=*/false), held.centre->KnotCount(),
                   Section());
}

float ProceduralMesh_PlacementOnKnotSurface::CountFor(NumMeshesType type, float numMeshes, float area,
                                                      const Storage::SubSurface& stretch, const Storage& storage) {
    // A stretch from knot 3 to knot 7 has 4 segments.
    const int segments = stretch.Knots().end - stretch.Knots().start;
    switch (type) {
    case NumMeshesType::PerKnot: return numMeshes * segments;
    // The stretch gets its share of the total: 60 props, 2 segments and a range of 12 give 60 * 2
    // / 12 = 10. The product is a float, so fractions survive the division.
    case NumMeshesType::PerRibbon: return numMeshes * segments / storage.SubSurfaceRange();
    case NumMeshesType::PerSection: return numMeshes * segments / storage.SubSurfaceSectionRange();
    case NumMeshesType::PerMetreSquare: return numMeshes * area;
    }
    throw std::out_of_range("numMeshesType");
}

Vector3 ProceduralMesh_PlacementOnKnotSurface::StrideScale(const Storage& storage, bool scaleStride) {
    // With a surface scale of 2, the factor is 0.5: a stride of 3 becomes 1.5 in local space,
    // which is 3 in the world again. abs() keeps the stride positive on mirrored surfaces.
    return scaleStride ? Vector3(1) : 1.0f / glm::abs(storage.Surface().GetObject().LocalScale());
}

void ProceduralMesh_PlacementOnKnotSurface::CheckStride(float strideZ, std::vector<std::string>& errors) const {
    if (strideZ <= smallestFloat) errors.push_back(fmt::format("'{0}' has invalid strideZ {1}", Name(), strideZ));
}

void ProceduralMesh_PlacementOnKnotSurface::CheckCount(float numMeshes, std::vector<std::string>& errors) const {
    // Zero is accepted and gives a count of 0.
    if (numMeshes < 0) errors.push_back(fmt::format("'{0}' has invalid Num Meshes {1}", Name(), numMeshes));
}
