#pragma once
#include "run/track/scenery/ProceduralMesh_StorageForSubSurface.h"

class ProceduralMesh_Placement;

// One surface of a placement, cut into stretches. It decides in each frame which of them are filled.
class ProceduralMesh_StorageForSurface {
public:
    using SubSurface = ProceduralMesh_StorageForSubSurface;

    // `surface` is a ribbon's or a spline's holder, or a mesh collider; `section` is clamped to its knots.
    ProceduralMesh_StorageForSurface(const ProceduralMesh_Placement& owner, Component& surface, const Bounds& bounds,
                                     int knotCount, LocationGenerator::Section section);
    ProceduralMesh_StorageForSurface(ProceduralMesh_StorageForSurface&&) = default;

    Component& Surface() const { return *m_surface; }
    int SubSurfaceRange() const { return m_segmentCount; }         // the segments of the whole surface
    int SubSurfaceSectionRange() const { return m_sectionLength; } // those that are dressed
    Bounds CalculateTotalWorldSpaceBounds() const;
    void GenerateLocations(const ProceduralMesh_Placement& owner);

    // Both answer with the number of stretches that still hold props.
    int CheckForSpawnAndDespawn(const ProceduralMesh_Placement& owner, Vector3 cameraPosition);
    int DespawnSurfaceMeshes(bool onDestroy, bool resetStorage, bool canFade);
    bool CheckAllUnpopulated() const { return PopulatedCount() == 0; }
    // Empties all stretches, so that they are laid out anew where the surface is now.
    void MovementDetected();

private:
    int PopulatedCount() const;

    Ref<Component> m_surface;
    Bounds m_bounds; // in its own space
    int m_segmentCount = 0, m_sectionLength = 0;
    PooledList<SubSurface> m_meshStorage;
};
