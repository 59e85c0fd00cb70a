#pragma once
#include "core/performance/PerformanceProfile.h"
#include "core/systems/ISystem.h"

namespace Quovell {

// Contains all performance profiles, and knows which one is active. The only ScalablePerformance is in the boot scene.
class ScalablePerformance : public Component, public ISystem {
public:
    Ref<PerformanceProfile> ActiveProfile() const { return m_activeProfile; }
    void SetPerformanceProfile(PerformanceProfile& profile);
    void SetPerformanceProfile(std::string_view name); // logs an error if the name is unknown
    Listeners<PerformanceProfile&>& OnProfileUpdated() { return m_onProfileUpdated; }

    std::span<const Ref<PerformanceProfile>> PerformanceProfiles() const { return m_performanceProfiles; }
    Ref<PerformanceProfile> GetPerformanceProfile(std::string_view name) const;
    void AddPerformanceProfile(PerformanceProfile& profile) { m_performanceProfiles.push_back(profile); }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnPerformanceProfileEdited() { SetPerformanceProfile(*m_activeProfile); }

    std::vector<Ref<PerformanceProfile>> m_performanceProfiles;
    Ref<PerformanceProfile> m_defaultSetting;

    Ref<PerformanceProfile> m_activeProfile;
    Listeners<PerformanceProfile&> m_onProfileUpdated;

    DESCRIBE(ScalablePerformance, Component, m_performanceProfiles, m_defaultSetting)
};

}

using Quovell::ScalablePerformance;
