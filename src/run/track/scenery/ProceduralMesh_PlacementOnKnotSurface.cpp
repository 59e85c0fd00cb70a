#include "run/track/scenery/ProceduralMesh_PlacementOnKnotSurface.h"

REGISTER_TYPE(ProceduralMesh_PlacementOnKnotSurface);

float ProceduralMesh_PlacementOnKnotSurface::CountFor(NumMeshesType type, float numMeshes, float area,
                                                      const Storage::SubSurface& stretch, const Storage& storage) {
    const int segments = stretch.Knots().end - stretch.Knots().start;
    switch (type) {
    case NumMeshesType::PerKnot: return numMeshes * segments;
    case NumMeshesType::PerRibbon: return numMeshes * segments / storage.SubSurfaceRange();
    case NumMeshesType::PerSection: return numMeshes * segments / storage.SubSurfaceSectionRange();
    case NumMeshesType::PerMetreSquare: return numMeshes * area;
    }
    throw std::out_of_range("numMeshesType");
}

Vector3 ProceduralMesh_PlacementOnKnotSurface::StrideScale(const Storage& storage, bool scaleStride) {
    return scaleStride ? Vector3(1) : 1.0f / glm::abs(storage.Surface().GetObject().LocalScale());
}

void ProceduralMesh_PlacementOnKnotSurface::CheckStride(float strideZ, std::vector<std::string>& errors) const {
    if (strideZ <= smallestFloat) errors.push_back(fmt::format("'{0}' has invalid strideZ {1}", Name(), strideZ));
}

void ProceduralMesh_PlacementOnKnotSurface::CheckCount(float numMeshes, std::vector<std::string>& errors) const {
    if (numMeshes < 0) errors.push_back(fmt::format("'{0}' has invalid Num Meshes {1}", Name(), numMeshes));
}
