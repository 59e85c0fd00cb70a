#pragma once
#include "run/track/scenery/ProceduralMesh_Placement.h"

namespace Quovell {
class ISurface;
class SplineRuntimeComponent;
}

// The unit for a number of props: props per segment between two knots (PerKnot), per whole surface (PerRibbon), per
// section that is filled with props (PerSection), or per square metre.
ENUMERATION(NumMeshesType, PerKnot, PerRibbon, PerSection, PerMetreSquare)

// Places props on ribbons or splines. Can be limited to a section between two knots.
class ProceduralMesh_PlacementOnKnotSurface : public ProceduralMesh_Placement {
public:
    LocationGenerator::Section Section() const { return {m_startKnot, m_endKnot}; }
    // Returns the splines along which props stand. If props stand on a ribbon (a strip of ground), returns the spline
    // in the middle of the ribbon.
    PooledList<const Quovell::SplineRuntimeComponent*> CentreLines() const;
    std::vector<std::string> GetErrorMessages(bool needsPools) const final;

protected:
    // A ribbon or spline on which props are placed
    struct HeldSurface {
        Component* holder;
        const Quovell::ISurface* surface;              // null if `holder` has no ribbon or spline
        const Quovell::SplineRuntimeComponent* centre; // middle line of `surface`; null if `surface` is null
    };
    using HeldSurfaces = PooledList<HeldSurface>;

    virtual HeldSurfaces Surfaces() const = 0;
    virtual std::string_view SurfaceName() const = 0; // for error messages
    virtual void CheckAmounts(std::vector<std::string>& errors) const = 0;
    void CheckStride(float strideZ, std::vector<std::string>& errors) const;
    void CheckCount(float numMeshes, std::vector<std::string>& errors) const;

    void CreateStorages() override;

    // Returns the number of props for one part of a surface. `type` is the unit of `numMeshes`, for example props per
    // square metre.
    static float CountFor(NumMeshesType type, float numMeshes, float area, const Storage::SubSurface& stretch,
                          const Storage& storage);
    // Returns a factor for the distances between props. If `scaleStride` is false, the factor cancels the surface's
    // scale, so that the distances stay the same in the world.
    static Vector3 StrideScale(const Storage& storage, bool scaleStride);

private:
    int m_startKnot = 0, m_endKnot = LocationGenerator::WholeSurface;

    DESCRIBE(ProceduralMesh_PlacementOnKnotSurface, ProceduralMesh_Placement, m_startKnot, m_endKnot)
};
