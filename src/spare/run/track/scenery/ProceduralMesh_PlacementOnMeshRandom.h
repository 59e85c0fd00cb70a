#pragma once
#include "engine/physics/MeshCollider.h"
#include "run/track/scenery/ProceduralMesh_Placement.h"

// Scatters props over the meshes of some colliders. Each mesh gets the same number of props, whatever its area.
class ProceduralMesh_PlacementOnMeshRandom : public ProceduralMesh_Placement {
public:
    MeshTypes GetMeshTypes() const override { return ListOf(m_meshTypes); }
    std::vector<std::string> GetErrorMessages(bool needsPools) const override;
    Bounds CalculateBounds(Component& surface, LocationGenerator::Section) const override;
    void GenerateLocations(Storage::SubSurface& stretch, const Storage& storage) const override;

protected:
    void CreateStorages() override;

private:
    std::vector<Ref<MeshCollider>> m_meshColliders;
    std::vector<ProceduralMesh_TypeRandom> m_meshTypes;
    float m_numMeshes = 0;
    bool m_scaleNumMeshes = false;

    DESCRIBE(ProceduralMesh_PlacementOnMeshRandom, ProceduralMesh_Placement, m_meshColliders, m_meshTypes, m_numMeshes,
             m_scaleNumMeshes)
};
