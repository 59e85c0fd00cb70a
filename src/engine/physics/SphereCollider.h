#pragma once
#include "engine/physics/Collider.h"

namespace engine {

// A sphere. If the object's scale differs between the axes, the largest counts.
class SphereCollider : public Collider {
public:
    float Radius() const { return m_radius; }
    void SetRadius(float radius) { Change(m_radius, radius); }

protected:
    std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) override;
    Bounds TurnedBounds(Quaternion rotation, Vector3 scale) const override;

private:
    float ScaledRadius(Vector3 scale) const;

    float m_radius = 0.5f;

    DESCRIBE(SphereCollider, Collider, m_radius)
};

}
