#pragma once
#include "core/config/SystemConfigurationAsset.h"

// Switches for all procedural scenery.
class ProceduralMesh_SystemConfig : public SystemConfigurationAsset {
public:
    void Validate() override {}

    bool PrecomputeMeshLocations() const { return m_precomputeMeshLocations; } // else when a stretch is first filled
    bool ResetMeshStorage() const { return m_resetMeshStorage; }               // an emptied stretch forgets them
    bool LockToGameCamera() const { return m_lockToGameCamera; }
    bool UseCameraFrustum() const { return m_useCameraFrustum; } // a surface out of sight stays empty
    // At most one stretch of each surface in a frame.
    bool LoadBalancePopulate() const { return m_loadBalancePopulate; }
    bool LoadBalanceUnpopulate() const { return m_loadBalanceUnpopulate; }

private:
    bool m_precomputeMeshLocations = true, m_resetMeshStorage = false;
    bool m_lockToGameCamera = false, m_useCameraFrustum = false;
    bool m_loadBalancePopulate = false, m_loadBalanceUnpopulate = false;

    DESCRIBE(ProceduralMesh_SystemConfig, SystemConfigurationAsset, m_precomputeMeshLocations, m_resetMeshStorage,
             m_lockToGameCamera, m_useCameraFrustum, m_loadBalancePopulate, m_loadBalanceUnpopulate)
};
