#pragma once
#include "core/systems/ISystem.h"

class ProceduralMesh_Placement;

// Updates each ProceduralMesh_Placement once per frame. Owned by the ZoneAssets. Exists only while a zone with
// procedural scenery is loaded.
class ProceduralMesh_PlacementManager : public PlainSystem {
public:
    ProceduralMesh_PlacementManager();

    void RegisterInstance(ProceduralMesh_Placement& placement);
    void UnregisterInstance(ProceduralMesh_Placement& placement);

private:
    void OnUpdate();

    PooledList<Ref<ProceduralMesh_Placement>> m_placements;
};
