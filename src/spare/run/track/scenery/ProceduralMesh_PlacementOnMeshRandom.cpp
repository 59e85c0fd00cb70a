/*
 * Gives each mesh collider a storage of its own and fills it with random positions on the
 * collider's mesh. The storage keeps the collider as a plain Component, and SurfaceOf turns it
 * back into a surface whenever bounds or positions are needed.
 */
#include "spare/run/track/scenery/ProceduralMesh_PlacementOnMeshRandom.h"
#include "spare/run/track/scenery/MeshSurface.h"

REGISTER_TYPE(ProceduralMesh_PlacementOnMeshRandom);

// The cast relies on CreateStorages, which passes nothing but mesh colliders to AddStorage.
static MeshSurface SurfaceOf(Component& collider) { return MeshSurface(static_cast<MeshCollider&>(collider)); }

std::vector<std::string> ProceduralMesh_PlacementOnMeshRandom::GetErrorMessages(bool needsPools) const {
    std::vector<std::string> errors = ProceduralMesh_Placement::GetErrorMessages(needsPools);
    const auto lacksMesh = [](const Ref<MeshCollider>& collider) { return !collider || !collider->GetMesh(); };
    // An empty list needs its own test, since any_of returns false for it. The message goes before
    // those of the base class.
    if (m_meshColliders.empty() || std::ranges::any_of(m_meshColliders, lacksMesh))
        errors.insert(errors.begin(), fmt::format("'{}' has no mesh assigned", Name()));
    return errors;
}

void ProceduralMesh_PlacementOnMeshRandom::CreateStorages() {
    // Every collider is dereferenced here, so the list must already satisfy GetErrorMessages. A
    // mesh has no knots, hence the fixed count and the empty section.
    for (const Ref<MeshCollider>& collider : m_meshColliders)
        AddStorage(*collider, CalculateBounds(*collider, {}), /*knotCount=*/2, {});
}

// The section is ignored: the box always covers the whole mesh.
Bounds ProceduralMesh_PlacementOnMeshRandom::CalculateBounds(Component& surface, LocationGenerator::Section) const {
    return SurfaceOf(surface).GetBoundingBox(/*inWorldSpace=*/false);
}

void ProceduralMesh_PlacementOnMeshRandom::GenerateLocations(Storage::SubSurface& stretch,
                                                             const Storage& storage) const {
    GenerateRandomLocations(
        stretch, storage, m_numMeshes, m_scaleNumMeshes, [&](RandomGenerator& random, int count, int) {
            return LocationGenerator::RandomPositions(random, SurfaceOf(storage.Surface()).GetMesh(), count);
        });
}
