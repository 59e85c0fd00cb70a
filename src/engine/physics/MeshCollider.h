#pragma once
#include "engine/graphics/assets/Mesh.h"
#include "engine/physics/Collider.h"

namespace engine {

// The triangles of a mesh, as they are at its first use: a surface with nothing inside. All colliders of one mesh share
// them, whatever their scale. Bodies bump into it, but it cannot be part of one.
class MeshCollider : public Collider {
public:
    Ref<Mesh> GetMesh() const { return m_mesh; }
    void SetMesh(Ref<Mesh> mesh) { Change(m_mesh, mesh); }

protected:
    void OnCreate() override;
    std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) override;
    Bounds TurnedBounds(Quaternion rotation, Vector3 scale) const override;

private:
    Ref<Mesh> m_mesh;

    DESCRIBE(MeshCollider, Collider, m_mesh)
};

}
