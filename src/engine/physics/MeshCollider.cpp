#include "engine/physics/MeshCollider.h"
#include "engine/base/Shared.h"
#include "engine/physics/BulletValues.h"
#include <btBulletCollisionCommon.h>
#include <unordered_map>

namespace engine {

REGISTER_TYPE(MeshCollider);

namespace {

// A mesh's triangles with Bullet's search tree. Building the tree is slow, so it is kept as long as the mesh exists.
struct Surface {
    explicit Surface(Mesh& source) : mesh(source) {
        const MeshData& data = source.Data();
        const auto corner = [&](std::uint32_t i) {
            return ToBullet(data.vertices.at(data.indices.empty() ? i : data.indices[i]).position);
        };
        for (std::uint32_t i = 0; i + 2 < source.Whole().count; i += 3)
            triangles.addTriangle(corner(i), corner(i + 1), corner(i + 2));
        shape.emplace(&triangles, true);
    }

    Ref<Mesh> mesh;
    btTriangleMesh triangles;
    std::optional<btBvhTriangleMeshShape> shape;
};

struct Surfaces {
    const std::shared_ptr<Surface>& Of(Mesh& mesh) {
        if (const auto known = byMesh.find(mesh.InstanceId()); known != byMesh.end()) return known->second;
        std::erase_if(byMesh, [](const auto& entry) { return !entry.second->mesh; });
        return byMesh.emplace(mesh.InstanceId(), std::make_shared<Surface>(mesh)).first->second;
    }

    std::unordered_map<std::uint32_t, std::shared_ptr<Surface>> byMesh;
};

bool HasTriangles(Ref<Mesh> mesh) { return mesh && mesh->Whole().count >= 3; }

// A mesh's surface in the scale of one collider. It holds a shared_ptr to the surface, because the collider may exist
// longer than the mesh.
class ScaledSurface : public btScaledBvhTriangleMeshShape {
public:
    ScaledSurface(std::shared_ptr<Surface> surface, Vector3 scale)
        : btScaledBvhTriangleMeshShape(&*surface->shape, ToBullet(scale)), m_surface(std::move(surface)) {}

private:
    std::shared_ptr<Surface> m_surface;
};

}

// Builds the mesh's search tree while the scene loads, not when the collider is first enabled during a run.
void MeshCollider::OnCreate() {
    if (HasTriangles(m_mesh)) Shared<Surfaces>().Of(*m_mesh);
}

std::unique_ptr<btCollisionShape> MeshCollider::MakeShape(Vector3 scale) {
    if (!HasTriangles(m_mesh)) return nullptr;
    for (int axis = 0; axis < 3; ++axis)
        if (std::abs(scale[axis]) < smallestExtent) scale[axis] = smallestExtent;
    return std::make_unique<ScaledSurface>(Shared<Surfaces>().Of(*m_mesh), scale);
}

Bounds MeshCollider::TurnedBounds(Quaternion rotation, Vector3 scale) const {
    return m_mesh ? m_mesh->GetBounds().Transformed(MakeMatrix({}, rotation, scale)) : Bounds();
}

}
