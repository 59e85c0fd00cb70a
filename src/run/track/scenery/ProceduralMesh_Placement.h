#pragma once
#include "run/track/scenery/ProceduralMesh_PlacementSetup.h"
#include "run/track/scenery/ProceduralMesh_StorageForSurface.h"
#include "run/track/scenery/ProceduralMesh_SystemConfig.h"

class ProceduralMesh_PlacementManager;

// Places pooled props on surfaces while the camera is near. The first update after OnEnable calculates where the props
// stand. OnDisable returns all props to their pools.
class ProceduralMesh_Placement : public Component {
public:
    using Storage = ProceduralMesh_StorageForSurface;
    using MeshTypes = PooledList<const ProceduralMesh_Type*>;

    virtual MeshTypes GetMeshTypes() const = 0;
    // If `needsPools` is true, a missing pool of props is an error too.
    virtual std::vector<std::string> GetErrorMessages(bool needsPools) const;
    bool ValidSetup() const { return m_validSetup; }
    const Bounds& TotalBounds() const { return m_totalBounds; } // in world space, calculated once

    // Places props near the camera, and removes distant ones. The ProceduralMesh_PlacementManager calls this in every
    // frame, unless the placement is idle.
    void DoUpdate(Vector3 cameraPosition);
    bool IsIdle(Vector3 cameraPosition) const { // true while the camera is so far away that this placement has no props
        return SquaredLength(cameraPosition - m_idleAround) < m_idleRadiusSquare;
    }
    // Removes all props in the next update. Places props again only after this component has been disabled and enabled
    // again.
    void Invalidate() { m_validSetup = false; }

    // Returns the bounds of the part of `surface` between two knots, relative to the surface.
    virtual Bounds CalculateBounds(Component& surface, LocationGenerator::Section knots) const = 0;
    virtual void GenerateLocations(Storage::SubSurface& stretch, const Storage& storage) const = 0;
    const ProceduralMesh_PlacementSetup::PerformanceSetup& Profile() const { return m_profile; }
    const ProceduralMesh_SystemConfig& SystemConfig() const { return *m_systemConfig; }
    float SpawnDistanceSquare() const { return Square(m_profile.m_spawnDistance); }
    float FadeInDistanceSquare() const { return Square(m_profile.m_spawnDistance - m_profile.m_fadeDistance); }
    float DespawnDistanceSquare() const { return Square(DespawnDistance()); }
    float FadeOutDistanceSquare() const { return Square(DespawnDistance() + m_profile.m_fadeDistance); }
    bool TestAgainstCameraFrustum(const Object& surface, const Bounds& bounds) const;

protected:
    using ScatterFunction = std::function<LocationGenerator::Positions(RandomGenerator&, int count, int typeIndex)>;

    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;

    virtual void CreateStorages() = 0;
    void AddStorage(Component& surface, const Bounds& bounds, int knotCount, LocationGenerator::Section section);

    // Distributes `places` at random among the types of props. The fraction `gapsRatio` of the places stays empty.
    void GenerateGridLocations(Storage::SubSurface& stretch, const Storage& storage,
                               LocationGenerator::Positions places, float gapsRatio) const;
    // Divides `count` among the types of props. Calls `scatter` for each type to get the positions.
    void GenerateRandomLocations(Storage::SubSurface& stretch, const Storage& storage, float count, bool scaleCount,
                                 const ScatterFunction& scatter) const;

    template <class T> static MeshTypes ListOf(const std::vector<T>& types) {
        MeshTypes list;
        for (const T& type : types) list.push_back(&type);
        return list;
    }

private:
    static float Square(float distance) { return distance * distance; }
    float DespawnDistance() const { return m_profile.m_spawnDistance + m_profile.m_despawnExtraDistance; }
    float MaxRatio() const;
    RandomGenerator ChanceOf(const ProceduralMesh_Type& type, int offset) const;

    void JoinManager();
    void InitialiseSetup();
    bool HasValidSetup() const;
    void DespawnAllMeshes(bool onDestroy, bool resetStorage, bool canFade);

    Ref<ProceduralMesh_PlacementSetup> m_setup; // if null, the default setup is used

    bool m_hasStarted = false, m_isSetUp = false, m_validSetup = true;
    int m_populatedCount = 0; // number of surface parts that have props
    // While the camera is near this point, DoUpdate() isn't called, because all props are too far away to be shown.
    Vector3 m_idleAround;
    float m_idleRadiusSquare = 0;
    Bounds m_totalBounds;
    int m_seedOfPlace = 0; // random seed for types of props whose own seed is 0
    ProceduralMesh_PlacementSetup::PerformanceSetup m_profile;
    Ref<ProceduralMesh_SystemConfig> m_systemConfig;
    Ref<ProceduralMesh_PlacementManager> m_manager;
    PooledList<Storage> m_storages;

    DESCRIBE(ProceduralMesh_Placement, Component, m_setup)
};
