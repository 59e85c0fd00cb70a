#pragma once
#include "core/performance/ScalablePerformance.h"

// Settings for each quality level: how many props appear, and at what distance from the camera.
class ProceduralMesh_PlacementSetup : public Asset {
public:
    struct PerformanceSetup {
        PerformanceProfile::QualityLevel m_qualityLevel = PerformanceProfile::QualityLevel::Medium;
        float m_spawnDistance = 40, m_despawnExtraDistance = 1;
        // New props fade in if they are farther from the camera than m_spawnDistance - m_fadeDistance. Nearer props
        // appear at once.
        float m_fadeDistance = 5;
        // If true, props are placed and removed separately for each segment of a surface. If false, for all segments at
        // once.
        bool m_populatePerKnot = true;
        float m_numMeshesMultiplier = 1; // multiplies the number of scattered props, but not of props in rows
        // If true, PrefabPool::Spawned() receives a callback that can forbid new props at the same place.
        bool m_useRuntimeCallback = false;

        DESCRIBE(PerformanceSetup, void, m_qualityLevel, m_spawnDistance, m_despawnExtraDistance, m_fadeDistance,
                 m_populatePerKnot, m_numMeshesMultiplier, m_useRuntimeCallback)
    };

    // Returns the setup with the highest quality that the device's performance profile allows. If none is allowed,
    // returns the setup with the lowest quality.
    const PerformanceSetup& GetSetup();
    // Called when GetSetup() may return another setup than before. Existing placements keep their old setup.
    Listeners<ProceduralMesh_PlacementSetup&>& OnUpdated() { return m_onUpdated; }

private:
    PerformanceSetup Select() const;
    void OnScalablePerformanceStartup(ScalablePerformance& performance);
    void OnPerformanceProfileUpdated(PerformanceProfile&) { Invalidate(); }
    void Invalidate();

    std::vector<PerformanceSetup> m_profiles;

    std::optional<PerformanceSetup> m_selectedProfile;
    bool m_followsPerformance = false;
    Listeners<ProceduralMesh_PlacementSetup&> m_onUpdated;

    DESCRIBE(ProceduralMesh_PlacementSetup, Asset, m_profiles)
};
