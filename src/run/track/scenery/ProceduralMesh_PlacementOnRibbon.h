/*
 * Declares the placements that put props on ribbons, in a grid or at random. The common base holds
 * the ribbons and answers what depends only on their shape, such as bounds. A derived class adds
 * its types of prop, its amounts and the check of these amounts, and produces the locations for
 * one stretch when GenerateLocations() is called.
 */
#pragma once
#include "core/splines/ribbon/Ribbon.h"
#include "run/track/scenery/ProceduralMesh_PlacementOnKnotSurface.h"

// Remains abstract: it knows where the ribbons are, but leaves the choice of positions to the
// derived classes.
class ProceduralMesh_PlacementOnRibbon : public ProceduralMesh_PlacementOnKnotSurface {
public:
    Bounds CalculateBounds(Component& surface, LocationGenerator::Section knots) const override;

protected:
    static const Quovell::IRibbon& RibbonOf(Component& surface);
    HeldSurfaces Surfaces() const override;
    std::string_view SurfaceName() const override { return "ribbon"; }

private:
    // An empty list or an empty reference in it leads to an error message from GetErrorMessages().
    std::vector<Ref<Quovell::Ribbon>> m_ribbons;

    DESCRIBE(ProceduralMesh_PlacementOnRibbon, ProceduralMesh_PlacementOnKnotSurface, m_ribbons)
};

// Places props on ribbons in rows, at fixed distances along and across the ribbon.
class ProceduralMesh_PlacementOnRibbonGrid : public ProceduralMesh_PlacementOnRibbon {
public:
    MeshTypes GetMeshTypes() const override { return ListOf(m_meshTypes); }
    void GenerateLocations(Storage::SubSurface& stretch, const Storage& storage) const override;

private:
    void CheckAmounts(std::vector<std::string>& errors) const override { CheckStride(m_strideZ, errors); }

    std::vector<ProceduralMesh_TypeGrid> m_meshTypes;
    // Z runs along the ribbon and X across it. CheckStride() reports a Z stride that is zero or
    // negative.
    float m_strideZ = 1, m_strideX = 1;
    // If true, the distances grow with the surface: a stride of 2 on a surface with scale 3 covers
    // 6 in the world. If false, it covers 2.
    bool m_scaleStride = false;
    // Limits the grid to a band of the ribbon's width; the default reaches from edge to edge.
    float m_biasMin = LocationGenerator::BiasLeftEdge, m_biasMax = LocationGenerator::BiasRightEdge;
    LocationGenerator::BiasType m_biasType = LocationGenerator::BiasType::WidthRatio;
    float m_gapsRatio = 0; // fraction of the positions (0 to 1) that stay empty

    DESCRIBE(ProceduralMesh_PlacementOnRibbonGrid, ProceduralMesh_PlacementOnRibbon, m_meshTypes, m_strideZ, m_strideX,
             m_scaleStride, m_biasMin, m_biasMax, m_biasType, m_gapsRatio)
};

// Scatters props on ribbons at random. Each type of prop can be limited to a band, which is a part of the ribbon's
// width.
class ProceduralMesh_PlacementOnRibbonRandom : public ProceduralMesh_PlacementOnRibbon {
public:
    // Treats the width as changing evenly between two knots. Covers the segments from knots.start
    // to knots.end.
    static float CalculateRibbonArea(const Quovell::IRibbon& ribbon, LocationGenerator::Section knots);

    MeshTypes GetMeshTypes() const override { return ListOf(m_meshTypes); }
    void GenerateLocations(Storage::SubSurface& stretch, const Storage& storage) const override;

private:
    void CheckAmounts(std::vector<std::string>& errors) const override { CheckCount(m_numMeshes, errors); }

    std::vector<ProceduralMesh_TypeRibbonRandom> m_meshTypes;
    NumMeshesType m_numMeshesType = NumMeshesType::PerKnot;
    // In the unit m_numMeshesType. Fractions are useful: 0.5 per knot gives 2 props for a stretch
    // of 4 segments. The default of 0 gives a count of 0.
    float m_numMeshes = 0;
    bool m_scaleNumMeshes = false;

    DESCRIBE(ProceduralMesh_PlacementOnRibbonRandom, ProceduralMesh_PlacementOnRibbon, m_meshTypes, m_numMeshesType,
             m_numMeshes, m_scaleNumMeshes)
};
