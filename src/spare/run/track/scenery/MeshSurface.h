#pragma once
#include "core/splines/ISurface.h"
#include "engine/physics/MeshCollider.h"

// Presents a mesh collider as a surface of the spline library. The functions that find the nearest location throw,
// because a mesh does not support them.
class MeshSurface final : public Quovell::ISurface {
public:
    explicit MeshSurface(MeshCollider& collider) : m_collider(collider) {}

    const Mesh& GetMesh() const { return *m_collider->GetMesh(); }

    DateTime GetTimestamp() const override { return DateTime::LocalNow(); }
    const Quovell::MetadataGroups& GetSurfaceMetadata() const override { return m_noMetadata; }
    Quovell::SurfaceLocation FindNearestSurfaceLocationFromWorld(Vector3) const override;
    Quovell::SurfaceLocation FindNearestSurfaceLocationFromLocal(Vector3) const override;
    Bounds GetBoundingBox(bool inWorldSpace) const override;
    Vector3 TransformPoint(Vector3 point) const override { return m_collider->GetObject().ToWorld(point); }
    Vector3 InverseTransformPoint(Vector3 point) const override { return m_collider->GetObject().ToLocal(point); }
    bool IsActive() const override { return m_collider->GetObject().Active(); }

private:
    Ref<MeshCollider> m_collider;
    Quovell::MetadataGroups m_noMetadata;
};
