#pragma once
#include "run/track/entities/TrackEntity.h"

class Enemy;
namespace engine {
class Renderer;
}

// The entity of an object that was placed on the track. It does not own the object, which goes back to its pool alone.
class TrackObject : public TrackEntity {
public:
    TrackObject(Kind kind, Track::Lane lane, Ref<Object> object = {});

    Ref<Object> GetObject() const { return m_object; }
    void SetObject(Ref<Object> object) { m_object = object; }
    Ref<::Enemy> EnemyComponent() const { return m_enemy; }

    std::string ToString() const override;
    // While the object is active and something of it shows. One that never had an object stays valid.
    bool IsValid() const override;
    void UpdateLane() override;

private:
    Ref<Object> m_object;
    bool m_startedWithValidObject;
    PooledList<Ref<Renderer>> m_cachedRenderers;
    Ref<::Enemy> m_enemy;
};
