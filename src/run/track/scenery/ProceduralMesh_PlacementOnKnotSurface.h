#pragma once
#include "run/track/scenery/ProceduralMesh_Placement.h"

namespace Quovell {
class ISurface;
class SplineRuntimeComponent;
}

// What a count of scattered props is for: each segment, the whole surface, the part that is dressed, or a unit of area.
ENUMERATION(NumMeshesType, PerKnot, PerRibbon, PerSection, PerMetreSquare)

// A placement on a section of ribbons or splines.
class ProceduralMesh_PlacementOnKnotSurface : public ProceduralMesh_Placement {
public:
    LocationGenerator::Section Section() const { return {m_startKnot, m_endKnot}; }
    // The centre of each surface, for the content builder.
    PooledList<const Quovell::SplineRuntimeComponent*> CentreLines() const;
    std::vector<std::string> GetErrorMessages(bool needsPools) const final;
    void DrawSurfaces() const override;

protected:
    // A holder without a variant has neither surface nor centre.
    struct HeldSurface {
        Component* holder;
        const Quovell::ISurface* surface;
        const Quovell::SplineRuntimeComponent* centre;
    };
    using HeldSurfaces = PooledList<HeldSurface>;

    virtual HeldSurfaces Surfaces() const = 0;
    virtual std::string_view SurfaceName() const = 0; // for error messages
    virtual void CheckAmounts(std::vector<std::string>& errors) const = 0;
    void CheckStride(float strideZ, std::vector<std::string>& errors) const;
    void CheckCount(float numMeshes, std::vector<std::string>& errors) const;

    void CreateStorages() override;

    // The number of props for this stretch, which has the given area.
    static float CountFor(NumMeshesType type, float numMeshes, float area, const Storage::SubSurface& stretch,
                          const Storage& storage);
    // The factors for a stride in x and z. A stride that doesn't scale with the surface is in units of the world.
    static Vector3 StrideScale(const Storage& storage, bool scaleStride);

private:
    int m_startKnot = 0, m_endKnot = LocationGenerator::WholeSurface;

    DESCRIBE(ProceduralMesh_PlacementOnKnotSurface, ProceduralMesh_Placement, m_startKnot, m_endKnot)
};
