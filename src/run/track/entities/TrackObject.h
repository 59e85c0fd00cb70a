#pragma once
#include "run/track/entities/TrackEntity.h"

class Enemy;
namespace engine {
class Renderer;
}

// Records the kind and the lane of a scene object on the track, such as an enemy. Doesn't own the object, which returns
// to its pool by itself.
class TrackObject : public TrackEntity {
public:
    TrackObject(Kind kind, Track::Lane lane, Ref<Object> object = {});

    Ref<Object> GetObject() const { return m_object; }
    void SetObject(Ref<Object> object) { m_object = object; }
    Ref<::Enemy> EnemyComponent() const { return m_enemy; }

    std::string ToString() const override;
    // False once the object is inactive or all its renderers are disabled. Always true if the constructor got no
    // object.
    bool IsValid() const override;
    void UpdateLane() override;

private:
    Ref<Object> m_object;
    bool m_startedWithValidObject;
    PooledList<Ref<Renderer>> m_cachedRenderers;
    Ref<::Enemy> m_enemy;
};
