/*
 * Keeps the locations of props on one stretch apart from the props themselves, so that props can
 * go back to their pools and later return to the same places. CreateMeshStorage() must fill the
 * locations before SpawnFromLocations() can place anything. Fades are driven by the time since
 * m_fadeTimestamp, which both kinds of fade share, and m_state tells which of them is running.
 */
#include "run/track/scenery/ProceduralMesh_StorageForSubSurface.h"

void ProceduralMesh_StorageForSubSurface::CreateMeshStorage(const ProceduralMesh_Type& type,
                                                            std::span<const LightweightTransform> places,
                                                            const Object& surface, RandomGenerator& random) {
    MeshTypeStorage& storage = m_meshTypeStorage.emplace_back(type.MeshPool());
    storage.m_meshes.reserve(places.size());
    // Required, not just faster: the switches below keep pointers to the elements, which would
    // dangle if the list had to grow.
    storage.m_meshLocations.reserve(places.size());
    for (const LightweightTransform& place : places) {
        MeshLocation& location =
            storage.m_meshLocations.emplace_back(type.Deviations().Deviate(place, surface, random));
        // Adds one switch per location in the same order, because Spawn() uses one index for both
        // lists.
        if (m_useRuntimeCallback)
            storage.m_switches.emplace_back(std::make_unique<MeshTypeStorage::LocationSwitch>())->location = &location;
    }
}

void ProceduralMesh_StorageForSubSurface::SpawnFromLocations(bool fadeIn) {
    // Assumes that nothing fades; a single type of prop that does is enough to change the state to
    // FadeIn.
    m_state = StorageState::Populated;
    m_fadeTimestamp = Clock::Time();
    for (MeshTypeStorage& type : m_meshTypeStorage) {
        if (!type.m_meshPool) continue;
        const bool fades = fadeIn && type.m_meshPool->FadeTimeSeconds() > 0;
        if (fades) m_state = StorageState::FadeIn;
        Spawn(type, fades);
    }
}

void ProceduralMesh_StorageForSubSurface::Spawn(MeshTypeStorage& type, bool fades) {
    ProceduralMesh_Pool& pool = *type.m_meshPool;
    for (std::size_t i = 0; i < type.m_meshLocations.size(); ++i) {
        const MeshLocation& location = type.m_meshLocations[i];
        if (!location.m_active) continue;
        // Ends only this type of prop. The other types still spawn from their own pools.
        if (!pool.HasFreeInstance()) return pool.MarkOverflow();

        Quovell::UpdateSpawnedObjectCallback callback;
        if (m_useRuntimeCallback) callback = Bind<&MeshTypeStorage::LocationSwitch::Set>(type.m_switches[i].get());
        const PooledPrefab<ProceduralMesh> mesh = pool.SpawnInstance(
            location.m_position, location.m_rotation, Vector3(location.m_scale), fades ? 0 : 1, callback);
        // Stores the full size because fading overwrites the object's scale. A FinalScale of (1,
        // 2, 1) and a location scale of 1.5 give (1.5, 3, 1.5).
        type.m_meshes.push_back({mesh, mesh.instance->FinalScale * location.m_scale});
        if (!fades) mesh.instance->GetObject().SetLocalScale(type.m_meshes.back().fullSize);
    }
}

void ProceduralMesh_StorageForSubSurface::DespawnMeshes(bool onDestroy, bool resetStorage) {
    for (MeshTypeStorage& type : m_meshTypeStorage) {
        for (const MeshTypeStorage::Spawned& spawned : type.m_meshes) {
            // Without a pool there is nothing to return the props to, so they are only dropped
            // from the list.
            if (!type.m_meshPool) break;
            if (onDestroy) type.m_meshPool->OnDestroyDespawnInstance(spawned.mesh);
            else type.m_meshPool->DespawnInstance(spawned.mesh);
        }
        type.m_meshes.clear();
    }
    m_state = StorageState::Unpopulated;
    // After this, HasLocations() is false and new locations must be created. Otherwise the next
    // spawn uses the same ones, and disabled locations stay disabled.
    if (resetStorage) m_meshTypeStorage.clear();
}

void ProceduralMesh_StorageForSubSurface::FadeIn() {
    // The state is tested first, so calls in other states leave the props alone.
    if (m_state == StorageState::FadeIn && HandleFade(/*fadeIn=*/true)) m_state = StorageState::Populated;
}

void ProceduralMesh_StorageForSubSurface::StartFadeOut(bool resetStorage) {
    m_fadeTimestamp = Clock::Time();
    m_state = StorageState::FadeOut;
    // The first step runs at once, so props without a fade time are removed in the same frame if
    // no other type has to fade.
    FadeOut(resetStorage);
}

// Does not test m_state, unlike FadeIn(), so call it only after StartFadeOut().
void ProceduralMesh_StorageForSubSurface::FadeOut(bool resetStorage) {
    if (HandleFade(/*fadeIn=*/false)) DespawnMeshes(/*onDestroy=*/false, resetStorage);
}

// Fades the props in or out by changing their width. Their height stays the same.
bool ProceduralMesh_StorageForSubSurface::HandleFade(bool fadeIn) {
    const auto elapsed = float(Clock::Time() - m_fadeTimestamp);
    bool done = true;
    for (const MeshTypeStorage& type : m_meshTypeStorage) {
        const float fadeTime = type.m_meshPool ? type.m_meshPool->FadeTimeSeconds() : 0;
        // Also prevents a division by zero. During a fade-out, these props keep their full size
        // until the slowest type is done.
        if (fadeTime <= 0) continue;
        // After 0.5 of 2 seconds, progress is 0.25: the width is 0.25 when fading in and 0.75 when
        // fading out.
        const float progress = Clamp01(elapsed / fadeTime), width = fadeIn ? progress : 1 - progress;
        for (const auto& [mesh, fullSize] : type.m_meshes)
            if (mesh) mesh.instance->GetObject().SetLocalScale(fullSize * Vector3(width, 1, width));
        // A fade ends only once the time has passed fadeTime. By then, progress is clamped to 1,
        // so the last width set is exactly 1 or 0.
        if (elapsed <= fadeTime) done = false;
    }
    return done;
}
