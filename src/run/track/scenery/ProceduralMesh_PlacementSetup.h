#pragma once
#include "core/performance/ScalablePerformance.h"

// How far and how densely the placements that name it are dressed, for each level of quality.
class ProceduralMesh_PlacementSetup : public Asset {
public:
    struct PerformanceSetup {
        PerformanceProfile::QualityLevel m_qualityLevel = PerformanceProfile::QualityLevel::Medium;
        float m_spawnDistance = 40, m_despawnExtraDistance = 1;
        float m_fadeDistance = 5;          // the bands, within the one and beyond the other, in which props fade
        bool m_populatePerKnot = true;     // else a surface is filled as a whole
        float m_numMeshesMultiplier = 1;   // of scattered props
        bool m_useRuntimeCallback = false; // the pool may switch locations off

        DESCRIBE(PerformanceSetup, void, m_qualityLevel, m_spawnDistance, m_despawnExtraDistance, m_fadeDistance,
                 m_populatePerKnot, m_numMeshesMultiplier, m_useRuntimeCallback)
    };

    // The best that the performance profile allows; else the lowest; the defaults without any.
    const PerformanceSetup& GetSetup();
    // The choice is to be made anew. Placements that are set up already stay as they are.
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
