#pragma once
#include "core/maths/LightweightTransform.h"
#include "engine/scene/SpawnPool.h"
#include "run/track/objects/SpawnableObject.h"

// Puts pooled objects onto the track and takes each back when it is destroyed. Lives in the game scene.
class HazardGenerator : public Component {
public:
    // The pool on its own object, unless a kind of generator knows better.
    virtual Ref<SpawnPool> Pool() const { return GetObject().Find<SpawnPool>(); }
    const std::vector<Ref<SpawnableObject>>& ActiveSpawnables() const { return m_activeSpawnables; } // oldest first

    // All of these answer none where there is no template or the pool gives no instance.
    Ref<Object> GenerateSpawnable(Ref<Object> source, const LightweightTransform& transform, Ref<Track> track,
                                  Ref<Spline> spline);
    // From the pool's first template that has such a component.
    template <class T>
    Ref<T> GenerateSpawnable(const LightweightTransform& transform, Ref<Track> track, Ref<Spline> spline) {
        const Ref<Object> made = GenerateSpawnable(TemplateWith(T::s_type), transform, track, spline);
        return made ? made->Find<T>() : nullptr;
    }
    // For daily and event collectibles, whose templates may be switched off.
    Ref<Object> GenerateTrackCollectible(const LightweightTransform& transform, Ref<Track> track, Ref<Spline> spline,
                                         Ref<Object> source);

    void OnStartGeneration() { DespawnEverything(); }
    void DespawnEverything();
    void DespawnInstance(Ref<Object> instance);

    // For generators that spawn and place by themselves. The second is the destroy callback of all that is placed.
    void OnNewSpawnable(SpawnableObject& spawnable) { m_activeSpawnables.push_back(&spawnable); }
    void OnSpawnableDestruction(SpawnableObject& spawnable);

protected:
    void OnStart() override;

private:
    Ref<Object> TemplateWith(const Type& component) const;

    std::vector<Ref<SpawnableObject>> m_activeSpawnables;

    DESCRIBE(HazardGenerator, Component)
};
