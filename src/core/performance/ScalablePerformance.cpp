/*
 * Switches the active performance profile and tells listeners about it. Choosing a profile by
 * object or by name, applying the default and editing the active one all end in the same setter.
 * It moves the edit subscription to the new profile before it notifies.
 */
#include "core/performance/ScalablePerformance.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"

namespace Quovell {

REGISTER_TYPE(ScalablePerformance);

void ScalablePerformance::OnCreate() {
    ProcessManager::RegisterSystem(this);
    if (m_defaultSetting) SetPerformanceProfile(*m_defaultSetting);
}

void ScalablePerformance::OnDestroy() { ProcessManager::UnregisterSystem(this); }

void ScalablePerformance::SetPerformanceProfile(PerformanceProfile& profile) {
    const auto onEdited = Bind<&ScalablePerformance::OnPerformanceProfileEdited>(this);
    // Removing comes before adding so that setting the same profile again, as each edit does,
    // still leaves a single subscription.
    if (m_activeProfile) m_activeProfile->OnProfileUpdated.Remove(onEdited);
    m_activeProfile = profile;
    profile.OnProfileUpdated.Add(onEdited);
    m_onProfileUpdated(profile);
}

void ScalablePerformance::SetPerformanceProfile(std::string_view name) {
    if (const Ref<PerformanceProfile> profile = GetPerformanceProfile(name)) SetPerformanceProfile(*profile);
    else QVOutput::LogError("There is no performance profile \"{}\".", name);
}

Ref<PerformanceProfile> ScalablePerformance::GetPerformanceProfile(std::string_view name) const {
    for (const Ref<PerformanceProfile>& profile : m_performanceProfiles)
        if (profile && profile->Name() == name) return profile;
    return {};
}

}
