#pragma once
#include "run/track/scenery/ProceduralMesh_Type.h"

// The places of one type's props on a stretch, and the props that stand there now.
struct MeshTypeStorage {
    struct Spawned {
        PooledPrefab<ProceduralMesh> mesh;
        Vector3 fullSize;
    };
    // What a pool tells to switch a location off or on.
    struct LocationSwitch : Tracked {
        void Set(Quovell::ObjectUpdateType update) { location->m_active = update == Quovell::ObjectUpdateType::Enable; }
        MeshLocation* location = nullptr;
    };

    Ref<ProceduralMesh_Pool> m_meshPool; // none once its zone has gone
    PooledList<MeshLocation> m_meshLocations;
    PooledList<Spawned> m_meshes;
    PooledList<std::unique_ptr<LocationSwitch>> m_switches; // only with the runtime callback
};

// A stretch of a surface that is filled and emptied as one.
class ProceduralMesh_StorageForSubSurface {
public:
    enum class StorageState { Unpopulated, FadeIn, Populated, FadeOut };

    ProceduralMesh_StorageForSubSurface(LocationGenerator::Section knots, const Bounds& bounds, bool useRuntimeCallback)
        : m_knots(knots), m_bounds(bounds), m_useRuntimeCallback(useRuntimeCallback) {}
    ProceduralMesh_StorageForSubSurface(ProceduralMesh_StorageForSubSurface&&) = default;

    LocationGenerator::Section Knots() const { return m_knots; }
    const Bounds& GetBounds() const { return m_bounds; } // in the surface's space
    StorageState State() const { return m_state; }

    bool HasLocations() const { return !m_meshTypeStorage.empty(); }
    // Adds one type's locations, from places on the surface.
    void CreateMeshStorage(const ProceduralMesh_Type& type, std::span<const LightweightTransform> places,
                           const Object& surface, RandomGenerator& random);

    // A pool that runs out leaves its gap until the stretch is filled anew.
    void SpawnFromLocations(bool fadeIn);
    // Resetting the storage also forgets the locations.
    void DespawnMeshes(bool onDestroy, bool resetStorage);
    void StartFadeOut(bool resetStorage); // from full size
    // Each is called in every frame of its fade.
    void FadeIn();
    void FadeOut(bool resetStorage);

private:
    void Spawn(MeshTypeStorage& type, bool fades);
    bool HandleFade(bool fadeIn); // true when it is done

    LocationGenerator::Section m_knots;
    Bounds m_bounds;
    bool m_useRuntimeCallback;

    StorageState m_state = StorageState::Unpopulated;
    double m_fadeTimestamp = 0;
    PooledList<MeshTypeStorage> m_meshTypeStorage;
};
