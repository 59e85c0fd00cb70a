#pragma once
#include "core/systems/ISystem.h"

class ProceduralMesh_Placement;

// Updates all placements of procedural scenery once in a frame. The ZoneAssets own and register it while a zone
// that has them is loaded.
class ProceduralMesh_PlacementManager : public PlainSystem {
public:
    ProceduralMesh_PlacementManager();

    void RegisterInstance(ProceduralMesh_Placement& placement);
    void UnregisterInstance(ProceduralMesh_Placement& placement);

private:
    void OnUpdate();

    PooledList<Ref<ProceduralMesh_Placement>> m_placements;
};
