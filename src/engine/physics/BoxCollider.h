#pragma once
#include "engine/physics/Collider.h"

namespace engine {

// A box collider that is aligned with the axes of its object.
class BoxCollider : public Collider {
public:
    const Vector3& Size() const { return m_size; }
    void SetSize(const Vector3& size) { Change(m_size, size); }

protected:
    std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) override;
    Bounds TurnedBounds(Quaternion rotation, Vector3 scale) const override;

private:
    Vector3 m_size{1};

    DESCRIBE(BoxCollider, Collider, m_size)
};

}
