#pragma once
#include "run/track/scenery/ProceduralMesh_PlacementSetup.h"
#include "run/track/scenery/ProceduralMesh_StorageForSurface.h"
#include "run/track/scenery/ProceduralMesh_SystemConfig.h"

class ProceduralMesh_PlacementManager;

// Dresses surfaces with pooled props wherever the camera is near. Its places are worked out in the first update after
// it was switched on, and stay where they are; switched off, it gives all props back.
class ProceduralMesh_Placement : public Component {
public:
    using Storage = ProceduralMesh_StorageForSurface;
    using MeshTypes = PooledList<const ProceduralMesh_Type*>;

    virtual MeshTypes GetMeshTypes() const = 0;
    // What is wrong with it as it was authored. Whether the pools are there shows only in the game.
    virtual std::vector<std::string> GetErrorMessages(bool needsPools) const;
    bool ValidSetup() const { return m_validSetup; }
    const Bounds& TotalBounds() const { return m_totalBounds; } // in the world, as it stood when it was set up

    // For the manager.
    void DoUpdate(Vector3 cameraPosition);
    bool IsIdle(Vector3 cameraPosition) const { // a long track has hundreds that are far away
        return SquaredLength(cameraPosition - m_idleAround) < m_idleRadiusSquare;
    }
    void Invalidate() { m_validSetup = false; } // it empties itself, and stays so
    virtual void DrawSurfaces() const {}

    // For its storages.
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

    // Shares the places among the types, and leaves some of them empty.
    void GenerateGridLocations(Storage::SubSurface& stretch, const Storage& storage,
                               LocationGenerator::Positions places, float gapsRatio) const;
    // The count is rounded for each type.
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

    Ref<ProceduralMesh_PlacementSetup> m_setup; // may be left out

    bool m_hasStarted = false, m_isSetUp = false, m_validSetup = true;
    int m_populatedCount = 0; // of stretches
    Vector3 m_idleAround;     // all stays empty until the camera has gone that far from there
    float m_idleRadiusSquare = 0;
    Bounds m_totalBounds;
    int m_seedOfPlace = 0; // for types without a seed of their own
    ProceduralMesh_PlacementSetup::PerformanceSetup m_profile;
    Ref<ProceduralMesh_SystemConfig> m_systemConfig;
    Ref<ProceduralMesh_PlacementManager> m_manager;
    PooledList<Storage> m_storages;

    DESCRIBE(ProceduralMesh_Placement, Component, m_setup)
};
