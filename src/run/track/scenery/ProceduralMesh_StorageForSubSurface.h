#pragma once
#include "run/track/scenery/ProceduralMesh_Type.h"

// The locations for one type of prop on a part of a surface, and the props that exist there now.
struct MeshTypeStorage {
    struct Spawned {
        PooledPrefab<ProceduralMesh> mesh;
        Vector3 fullSize;
    };
    // Enables or disables one location. No new prop is placed at a disabled location.
    struct LocationSwitch : Tracked {
        void Set(Quovell::ObjectUpdateType update) { location->m_active = update == Quovell::ObjectUpdateType::Enable; }
        MeshLocation* location = nullptr;
    };

    Ref<ProceduralMesh_Pool> m_meshPool; // null when the zone has been unloaded
    PooledList<MeshLocation> m_meshLocations;
    PooledList<Spawned> m_meshes;
    PooledList<std::unique_ptr<LocationSwitch>> m_switches; // empty unless m_useRuntimeCallback is set
};

// A part of a surface. All props on it appear and disappear together.
class ProceduralMesh_StorageForSubSurface {
public:
    enum class StorageState { Unpopulated, FadeIn, Populated, FadeOut };

    ProceduralMesh_StorageForSubSurface(LocationGenerator::Section knots, const Bounds& bounds, bool useRuntimeCallback)
        : m_knots(knots), m_bounds(bounds), m_useRuntimeCallback(useRuntimeCallback) {}
    ProceduralMesh_StorageForSubSurface(ProceduralMesh_StorageForSubSurface&&) = default;

    LocationGenerator::Section Knots() const { return m_knots; }
    const Bounds& GetBounds() const { return m_bounds; } // in the local space of the object on which the props stand
    StorageState State() const { return m_state; }

    bool HasLocations() const { return !m_meshTypeStorage.empty(); }
    // Stores where props of this type will stand: at `places` on the surface, with small random changes.
    void CreateMeshStorage(const ProceduralMesh_Type& type, std::span<const LightweightTransform> places,
                           const Object& surface, RandomGenerator& random);

    // Spawns props at all locations. If a pool runs out of props, the remaining locations stay empty until the next
    // call.
    void SpawnFromLocations(bool fadeIn);
    // If `resetStorage` is true, also deletes the stored locations of the props.
    void DespawnMeshes(bool onDestroy, bool resetStorage);
    // Makes all props narrower until they disappear. Props that are still fading in jump to their full width first.
    void StartFadeOut(bool resetStorage);
    // Continues the fade that SpawnFromLocations has started. Call this in every frame.
    void FadeIn();
    void FadeOut(bool resetStorage);

private:
    void Spawn(MeshTypeStorage& type, bool fades);
    bool HandleFade(bool fadeIn); // returns true when the fade is complete

    LocationGenerator::Section m_knots;
    Bounds m_bounds;
    bool m_useRuntimeCallback;

    StorageState m_state = StorageState::Unpopulated;
    double m_fadeTimestamp = 0;
    PooledList<MeshTypeStorage> m_meshTypeStorage;
};
