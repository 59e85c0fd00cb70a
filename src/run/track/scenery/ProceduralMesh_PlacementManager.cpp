/*
 * Calls each registered placement once per update with the position of the main camera. The
 * constructor subscribes OnUpdate(), and placements then enter and leave the list through the two
 * register methods. Without a main camera, the whole update is skipped.
 */
#include "run/track/scenery/ProceduralMesh_PlacementManager.h"
#include "core/systems/ProcessManager.h"
#include "engine/graphics/Camera.h"
#include "run/track/scenery/ProceduralMesh_Placement.h"

ProceduralMesh_PlacementManager::ProceduralMesh_PlacementManager() {
    ProcessManager::SubscribeToAction(this, SystemAction::Update,
                                      Bind<&ProceduralMesh_PlacementManager::OnUpdate>(this));
}

void ProceduralMesh_PlacementManager::RegisterInstance(ProceduralMesh_Placement& placement) {
    // Duplicates are not filtered out: a placement that is registered twice is updated twice per
    // frame until UnregisterInstance() erases both entries.
    m_placements.push_back(placement);
}

void ProceduralMesh_PlacementManager::UnregisterInstance(ProceduralMesh_Placement& placement) {
    std::erase(m_placements, Ref(placement));
}

void ProceduralMesh_PlacementManager::OnUpdate() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Vector3 cameraPosition = camera->GetObject().Position();
    // An index stays usable if an update changes m_placements, whereas iterators could become
    // invalid.
    for (std::size_t i = 0; i < m_placements.size(); ++i) {
        ProceduralMesh_Placement& placement = *m_placements[i];
        try {
            if (!placement.IsIdle(cameraPosition)) placement.DoUpdate(cameraPosition);
        } catch (...) {
            // The exception ends here, so that one failing placement does not stop the updates of
            // those after it.
            LogCaught(placement.ToText());
            placement.Invalidate();
        }
    }
}
