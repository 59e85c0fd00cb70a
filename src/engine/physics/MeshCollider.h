#pragma once
#include "engine/graphics/assets/Mesh.h"
#include "engine/physics/Collider.h"

namespace engine {

// A hollow collider made of a mesh's triangles. Rigid bodies bump into it, but can't have a MeshCollider as a part of
// their own shape.
// Changes of the mesh after its first use have no effect.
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
