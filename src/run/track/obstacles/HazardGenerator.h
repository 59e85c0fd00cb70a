#pragma once
#include "core/maths/LightweightTransform.h"
#include "engine/scene/SpawnPool.h"
#include "run/track/objects/SpawnableObject.h"

// Takes hazards, power-ups and other objects from a pool, and places them on the track. An object that is destroyed
// returns to the pool. Lives in the game scene.
class HazardGenerator : public Component {
public:
    virtual Ref<SpawnPool> Pool() const { return GetObject().Find<SpawnPool>(); }
    const std::vector<Ref<SpawnableObject>>& ActiveSpawnables() const { return m_activeSpawnables; } // oldest first

    // Takes an instance of the template `source` from the pool and places it on the track. Returns null if the pool has
    // no instance left, or if `source` is null.
    Ref<Object> GenerateSpawnable(Ref<Object> source, const LightweightTransform& transform, Ref<Track> track,
                                  Ref<Spline> spline);
    // Spawns an object from the pool's first template that has a component of type T.
    template <class T>
    Ref<T> GenerateSpawnable(const LightweightTransform& transform, Ref<Track> track, Ref<Spline> spline) {
        const Ref<Object> made = GenerateSpawnable(TemplateWith(T::s_type), transform, track, spline);
        return made ? made->Find<T>() : nullptr;
    }
    // Like GenerateSpawnable, but also activates the object, because the template of a collectible may be inactive.
    Ref<Object> GenerateTrackCollectible(const LightweightTransform& transform, Ref<Track> track, Ref<Spline> spline,
                                         Ref<Object> source);

    void OnStartGeneration() { DespawnEverything(); }
    void DespawnEverything();
    void DespawnInstance(Ref<Object> instance);

    // Adds an object to ActiveSpawnables(). Call this only for objects that were not spawned by GenerateSpawnable.
    void OnNewSpawnable(SpawnableObject& spawnable) { m_activeSpawnables.push_back(&spawnable); }
    // Returns a destroyed object to the pool. This is the destroy callback of all placed objects.
    void OnSpawnableDestruction(SpawnableObject& spawnable);

protected:
    void OnStart() override;

private:
    Ref<Object> TemplateWith(const Type& component) const;

    std::vector<Ref<SpawnableObject>> m_activeSpawnables;

    DESCRIBE(HazardGenerator, Component)
};
