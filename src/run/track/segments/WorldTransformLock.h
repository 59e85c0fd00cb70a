#pragma once
#include "core/maths/LightweightTransform.h"

// A position and a rotation. The position moves together with an object. The rotation stays the same when the object
// turns.
class WorldTransformLock {
public:
    WorldTransformLock() = default;
    WorldTransformLock(Object& world, const LightweightTransform& transform) : m_world(world) {
        UpdateLocalTransform(transform);
    }
    WorldTransformLock(const Component& world, const LightweightTransform& transform)
        : WorldTransformLock(world.GetObject(), transform) {}

    bool IsValid() const { return bool(m_world); }
    Ref<Object> GetWorld() const { return m_world; }
    const LightweightTransform& LocalTransform() const { return m_localTransform; }
    LightweightTransform CurrentTransform() const {
        return {m_world->ToWorld(m_localTransform.Location()), m_localTransform.Orientation()};
    }

    // Both arguments are in world space. Stores the position relative to m_world, and the rotation unchanged.
    void UpdateLocalTransform(Vector3 position, Quaternion rotation) {
        m_localTransform = {m_world->ToLocal(position), rotation};
    }
    void UpdateLocalTransform(const LightweightTransform& to) { UpdateLocalTransform(to.Location(), to.Orientation()); }
    void UpdateLocalTransform(const Object& to) { UpdateLocalTransform(to.Position(), to.Rotation()); }

private:
    Ref<Object> m_world;
    LightweightTransform m_localTransform;
};
