/*
 * Chooses the setup that fits the active performance profile and keeps it until that profile
 * changes. The first GetSetup() also subscribes to the performance system; from then on, changes
 * reach Invalidate(), which drops the choice and tells the listeners.
 */
#include "run/track/scenery/ProceduralMesh_PlacementSetup.h"
#include "core/systems/ProcessManager.h"

REGISTER_TYPE(ProceduralMesh_PlacementSetup);

constexpr std::string_view featureId = "ProceduralMeshPlacement";

const ProceduralMesh_PlacementSetup::PerformanceSetup& ProceduralMesh_PlacementSetup::GetSetup() {
    // The flag is set before the subscription, so a listener that calls GetSetup() from within
    // Invalidate() does not subscribe again.
    if (!std::exchange(m_followsPerformance, true)) {
        const SystemRef<ScalablePerformance> performance;
        performance.OnSystemStartup() += Bind<&ProceduralMesh_PlacementSetup::OnScalablePerformanceStartup>(this);
        if (performance) OnScalablePerformanceStartup(*performance);
    }
    if (!m_selectedProfile) m_selectedProfile = Select();
    // The reference points into m_selectedProfile, which Invalidate() resets. Copy the setup to
    // keep it longer.
    return *m_selectedProfile;
}

ProceduralMesh_PlacementSetup::PerformanceSetup ProceduralMesh_PlacementSetup::Select() const {
    if (m_profiles.empty()) return {};
    PerformanceSetup best = std::ranges::min(m_profiles, {}, &PerformanceSetup::m_qualityLevel);
    const Ref<ScalablePerformance> performance = ProcessManager::GetSystemSafe<ScalablePerformance>();
    const Ref<PerformanceProfile> active = performance ? performance->ActiveProfile() : nullptr;
    const PerformanceProfile::PerformanceAttribute* allowed = active ? active->GetAttribute(featureId) : nullptr;
    if (!allowed) return best;
    // Starts from the lowest level and only moves up: with levels 1, 2 and 4 and an allowed level
    // of 3, the result is 2.
    for (const PerformanceSetup& profile : m_profiles)
        if (profile.m_qualityLevel > best.m_qualityLevel && profile.m_qualityLevel <= allowed->Level) best = profile;
    return best;
}

void ProceduralMesh_PlacementSetup::OnScalablePerformanceStartup(ScalablePerformance& performance) {
    performance.OnProfileUpdated().Add(Bind<&ProceduralMesh_PlacementSetup::OnPerformanceProfileUpdated>(this));
    Invalidate();
}

void ProceduralMesh_PlacementSetup::Invalidate() {
    // Must come before the listeners are called, or GetSetup() would give them the old choice.
    m_selectedProfile.reset();
    m_onUpdated(*this);
}
