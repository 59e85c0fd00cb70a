/*
 * Declares the placements that put props along splines, at equal distances or at random. The
 * common base holds the splines and computes their bounds. The derived classes own the types of
 * prop and the amounts, check these for GetErrorMessages(), and produce the locations for one
 * stretch in GenerateLocations().
 */
#pragma once
#include "core/splines/spline/Spline.h"
#include "run/track/scenery/ProceduralMesh_PlacementOnKnotSurface.h"

// Places props along splines of the class Quovell::Spline.
class ProceduralMesh_PlacementOnSpline : public ProceduralMesh_PlacementOnKnotSurface {
public:
    Bounds CalculateBounds(Component& surface, LocationGenerator::Section knots) const override;

protected:
    // Only for components that come from m_splines and have a spline; neither condition is
    // checked.
    static const Quovell::ISpline& SplineOf(Component& surface);
    HeldSurfaces Surfaces() const override;
    std::string_view SurfaceName() const override { return "spline"; }

private:
    // Each entry becomes one surface with storage of its own. An empty list or an empty reference
    // is reported as an error.
    std::vector<Ref<Quovell::Spline>> m_splines;

    DESCRIBE(ProceduralMesh_PlacementOnSpline, ProceduralMesh_PlacementOnKnotSurface, m_splines)
};

// Places props along splines, at equal distances.
class ProceduralMesh_PlacementOnSplineGrid : public ProceduralMesh_PlacementOnSpline {
public:
    MeshTypes GetMeshTypes() const override { return ListOf(m_meshTypes); }
    void GenerateLocations(Storage::SubSurface& stretch, const Storage& storage) const override;

private:
    void CheckAmounts(std::vector<std::string>& errors) const override { CheckStride(m_strideZ, errors); }

    std::vector<ProceduralMesh_TypeGrid> m_meshTypes;
    // Distance between neighbouring positions along the spline. It must be greater than zero, or
    // CheckStride() reports it.
    float m_strideZ = 1;
    // If false, the distance is divided by the surface's scale, so it stays the same in the world.
    // If true, it is used in local space and grows with the surface.
    bool m_scaleStride = false;
    float m_gapsRatio = 0; // fraction of the positions (0 to 1) that stay empty

    DESCRIBE(ProceduralMesh_PlacementOnSplineGrid, ProceduralMesh_PlacementOnSpline, m_meshTypes, m_strideZ,
             m_scaleStride, m_gapsRatio)
};

// Scatters props along splines at random. A spline has no area, so NumMeshesType::PerMetreSquare means the number of
// props per metre.
class ProceduralMesh_PlacementOnSplineRandom : public ProceduralMesh_PlacementOnSpline {
public:
    // Returns a length, not an area: the sum of the segments from knots.start to knots.end.
    // GenerateLocations() passes it to CountFor() as the area.
    static float CalcSplineArea(const Quovell::ISpline& spline, LocationGenerator::Section knots);

    MeshTypes GetMeshTypes() const override { return ListOf(m_meshTypes); }
    void GenerateLocations(Storage::SubSurface& stretch, const Storage& storage) const override;

private:
    void CheckAmounts(std::vector<std::string>& errors) const override { CheckCount(m_numMeshes, errors); }

    std::vector<ProceduralMesh_TypeRandom> m_meshTypes;
    NumMeshesType m_numMeshesType = NumMeshesType::PerKnot;
    // In the unit m_numMeshesType, and it may be a fraction. CheckCount() reports negative values
    // only, so the default of 0 is valid and gives a count of 0.
    float m_numMeshes = 0;
    bool m_scaleNumMeshes = false;

    DESCRIBE(ProceduralMesh_PlacementOnSplineRandom, ProceduralMesh_PlacementOnSpline, m_meshTypes, m_numMeshesType,
             m_numMeshes, m_scaleNumMeshes)
};
