#include "run/track/scenery/ProceduralMesh_Type.h"
#include "core/pools/PrefabPoolManager.h"
#include "core/systems/ProcessManager.h"

Ref<ProceduralMesh_Pool> ProceduralMesh_Type::MeshPool() const {
    const Ref<PrefabPoolManager> pools = ProcessManager::GetSystemSafe<PrefabPoolManager>();
    return pools && m_meshPoolType ? pools->GetPoolByType(m_meshPoolType).As<ProceduralMesh_Pool>() : nullptr;
}

std::string ProceduralMesh_Type::GetErrorMessage() const {
    if (!m_meshPoolType) return "No mesh pool type assigned";
    if (ProcessManager::IsSystemNull<PrefabPoolManager>()) return "No ProceduralMeshPoolManager found in scene";
    return MeshPool() ? "" : fmt::format("No mesh pool found for type '{}'", m_meshPoolType->Name());
}

const ProceduralMesh_SetupType& ProceduralMesh_TypeGrid::Deviations() const {
    return m_setup ? *m_setup : DefaultSceneryAsset<ProceduralMesh_SetupTypeGrid>();
}

const ProceduralMesh_SetupType& ProceduralMesh_TypeRandom::Deviations() const {
    return m_setup ? *m_setup : DefaultSceneryAsset<ProceduralMesh_SetupTypeRandom>();
}
