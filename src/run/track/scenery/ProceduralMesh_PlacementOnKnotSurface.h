#pragma once
#include "run/track/scenery/ProceduralMesh_Placement.h"

namespace Quovell {
class SplineRuntimeComponent;
}

// What a count of scattered props is for: each segment, the whole surface, the part that is dressed, or a unit of area.
ENUMERATION(NumMeshesType, PerKnot, PerRibbon, PerSection, PerMetreSquare)

// A placement on a section of ribbons or splines.
class ProceduralMesh_PlacementOnKnotSurface : public ProceduralMesh_Placement {
public:
    LocationGenerator::Section Section() const { return {m_startKnot, m_endKnot}; }
    // The centre of each surface; for the content builder.
    virtual PooledList<const Quovell::SplineRuntimeComponent*> CentreLines() const = 0;

protected:
    // For this stretch, whose area is given.
    static float CountFor(NumMeshesType type, float numMeshes, float area, const Storage::SubSurface& stretch,
                          const Storage& storage);
    // What a stride is multiplied by, in x and z. Unless it scales with the surface, it is in units of the world.
    static Vector3 StrideScale(const Storage& storage, bool scaleStride);
    void CheckStride(float strideZ, std::vector<std::string>& errors) const;
    void CheckCount(float numMeshes, std::vector<std::string>& errors) const;

private:
    int m_startKnot = 0, m_endKnot = LocationGenerator::WholeSurface;

    DESCRIBE(ProceduralMesh_PlacementOnKnotSurface, ProceduralMesh_Placement, m_startKnot, m_endKnot)
};
