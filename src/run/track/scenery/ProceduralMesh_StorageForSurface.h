#pragma once
#include "run/track/scenery/ProceduralMesh_StorageForSubSurface.h"

class ProceduralMesh_Placement;

// One surface on which a ProceduralMesh_Placement places props, divided into parts. Decides in each frame which parts
// have props.
class ProceduralMesh_StorageForSurface {
public:
    using SubSurface = ProceduralMesh_StorageForSubSurface;

    // `surface` is the ribbon, spline or mesh collider on which props will stand. On a ribbon or a spline, props stand
    // only between the two knots in `section`.
    ProceduralMesh_StorageForSurface(const ProceduralMesh_Placement& owner, Component& surface, const Bounds& bounds,
                                     int knotCount, LocationGenerator::Section section);
    ProceduralMesh_StorageForSurface(ProceduralMesh_StorageForSurface&&) = default;

    Component& Surface() const { return *m_surface; }
    // The number of segments of Surface(). Each segment lies between two neighbouring knots.
    int SubSurfaceRange() const { return m_segmentCount; }
    // The number of segments in the section that gets props.
    int SubSurfaceSectionRange() const { return m_sectionLength; }
    Bounds CalculateTotalWorldSpaceBounds() const;
    void GenerateLocations(const ProceduralMesh_Placement& owner);

    // Places props on the parts of the surface near the camera, and removes props from distant parts. Returns the
    // number of parts that have props.
    int CheckForSpawnAndDespawn(const ProceduralMesh_Placement& owner, Vector3 cameraPosition);
    // Removes all props at once or, if `canFade` is true, lets them fade out. Returns the number of parts of this
    // surface whose props are still fading out.
    int DespawnSurfaceMeshes(bool onDestroy, bool resetStorage, bool canFade);
    bool CheckAllUnpopulated() const { return PopulatedCount() == 0; }
    // Removes all props after the surface has moved, so that they are placed again at the new position.
    void MovementDetected();

private:
    int PopulatedCount() const;

    Ref<Component> m_surface;
    Bounds m_bounds; // in the local space of m_surface
    int m_segmentCount = 0, m_sectionLength = 0;
    PooledList<SubSurface> m_meshStorage;
};
