#include "core/performance/ScalablePerformance.h"
#include "core/systems/ProcessManager.h"

namespace Quovell {

REGISTER_TYPE(ScalablePerformance);

void ScalablePerformance::OnCreate() {
    ProcessManager::RegisterSystem(this);
    if (m_defaultSetting) SetPerformanceProfile(*m_defaultSetting);
}

void ScalablePerformance::OnDestroy() { ProcessManager::UnregisterSystem(this); }

void ScalablePerformance::SetPerformanceProfile(PerformanceProfile& profile) {
    m_activeProfile = profile;
    m_onProfileUpdated(profile);
}

Ref<PerformanceProfile> ScalablePerformance::GetPerformanceProfile(std::string_view name) const {
    for (const Ref<PerformanceProfile>& profile : m_performanceProfiles)
        if (profile && profile->Name() == name) return profile;
    return {};
}

}
