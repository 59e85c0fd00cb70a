#pragma once
#include "core/config/SystemConfigurationAsset.h"

class ProceduralMesh_SystemConfig : public SystemConfigurationAsset {
public:
    void Validate() override {}

    // If true, calculates the locations of all props when a placement is set up. Otherwise, only when they are needed.
    bool PrecomputeMeshLocations() const { return m_precomputeMeshLocations; }
    // If true, the locations of props are deleted when the props disappear.
    bool ResetMeshStorage() const { return m_resetMeshStorage; }
    bool LockToGameCamera() const { return m_lockToGameCamera; }
    // If true, only surfaces in the camera's view get props.
    bool UseCameraFrustum() const { return m_useCameraFrustum; }
    // If true, fills at most one part of each surface with props per frame.
    bool LoadBalancePopulate() const { return m_loadBalancePopulate; }
    bool LoadBalanceUnpopulate() const { return m_loadBalanceUnpopulate; }

private:
    bool m_precomputeMeshLocations = true, m_resetMeshStorage = false;
    bool m_lockToGameCamera = false, m_useCameraFrustum = false;
    bool m_loadBalancePopulate = false, m_loadBalanceUnpopulate = false;

    DESCRIBE(ProceduralMesh_SystemConfig, SystemConfigurationAsset, m_precomputeMeshLocations, m_resetMeshStorage,
             m_lockToGameCamera, m_useCameraFrustum, m_loadBalancePopulate, m_loadBalanceUnpopulate)
};
