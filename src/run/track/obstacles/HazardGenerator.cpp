/*
 * Spawns pooled objects, places them on the track and keeps a list of the live ones.
 * GenerateSpawnable gives each object OnSpawnableDestruction as its destroy callback, so a
 * destroyed object leaves the list and goes back to the pool. DespawnEverything empties the list
 * and recalls the pool's objects in one go.
 */
#include "run/track/obstacles/HazardGenerator.h"
#include "run/lanes/WorldCollector.h"

REGISTER_TYPE(HazardGenerator);

void HazardGenerator::OnStart() { WorldCollector::MarkAsMovable(GetObject()); }

Ref<Object> HazardGenerator::GenerateSpawnable(Ref<Object> source, const LightweightTransform& transform,
                                               Ref<Track> track, Ref<Spline> spline) {
    const Ref<SpawnPool> pool = Pool();
    if (!source || !pool) return {};
    // The template's own rotation applies first, then the orientation of the spot on the track.
    const Ref<Object> instance =
        pool->Spawn(source, transform.Location(), transform.Orientation() * source->Rotation());
    if (!instance) return {};

    SpawnableObject& spawnable = instance->Get<SpawnableObject>();
    spawnable.Place(Bind<&HazardGenerator::OnSpawnableDestruction>(this), track, spline);
    OnNewSpawnable(spawnable);
    return instance;
}

Ref<Object> HazardGenerator::GenerateTrackCollectible(const LightweightTransform& transform, Ref<Track> track,
                                                      Ref<Spline> spline, Ref<Object> source) {
    const Ref<Object> collectible = GenerateSpawnable(source, transform, track, spline);
    if (collectible) collectible->SetActive(true);
    return collectible;
}

Ref<Object> HazardGenerator::TemplateWith(const Type& component) const {
    if (!Pool()) return {};
    const auto fits = [&](const Component* candidate) { return candidate->GetType().IsA(component); };
    for (const Ref<Object>& source : Pool()->Templates())
        if (source && std::ranges::any_of(source->Components(), fits)) return source;
    return {};
}

void HazardGenerator::OnSpawnableDestruction(SpawnableObject& spawnable) {
    // An object that is no longer listed, for example after DespawnEverything, is not returned a
    // second time.
    if (std::erase(m_activeSpawnables, Ref(spawnable))) DespawnInstance(spawnable.GetObject());
}

void HazardGenerator::DespawnInstance(Ref<Object> instance) {
    if (const Ref<SpawnPool> pool = Pool()) pool->Return(instance);
}

void HazardGenerator::DespawnEverything() {
    // Cleared first, so that a destroy callback during ReturnAll would find nothing left to
    // return.
    m_activeSpawnables.clear();
    if (const Ref<SpawnPool> pool = Pool()) pool->ReturnAll();
}
