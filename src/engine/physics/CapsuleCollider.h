#pragma once
#include "engine/physics/Collider.h"

namespace engine {

// A capsule along the y axis of its object. The height includes both round ends.
class CapsuleCollider : public Collider {
public:
    float Radius() const { return m_radius; }
    void SetRadius(float radius) { Change(m_radius, radius); }
    float Height() const { return m_height; }
    void SetHeight(float height) { Change(m_height, height); }

protected:
    std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) override;
    Bounds TurnedBounds(Quaternion rotation, Vector3 scale) const override;

private:
    float ScaledRadius(Vector3 scale) const;
    float StraightLength(Vector3 scale) const;

    float m_radius = 0.5f, m_height = 2;

    DESCRIBE(CapsuleCollider, Collider, m_radius, m_height)
};

}
