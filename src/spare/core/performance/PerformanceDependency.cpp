/*
 * Checks each updated performance profile against the required attribute and acts on the object.
 * Hiding is reversible, as each update sets the active state anew, while destroying and the
 * callbacks happen only if the requirement isn't met.
 */
#include "spare/core/performance/PerformanceDependency.h"

namespace Quovell {

REGISTER_TYPE(PerformanceDependency);

bool PerformanceDependency::IsMetBy(const PerformanceProfile& profile) const {
    if (m_comparison == Comparison::Exactly) return profile.IsExactlySupported(m_requiredPerformanceAttribute);
    // For LessThan the right side is false, so the requirement is met when the attribute is not
    // supported.
    return profile.IsSupported(m_requiredPerformanceAttribute) == (m_comparison == Comparison::GreaterThanOrEqual);
}

void PerformanceDependency::OnPerformanceProfileUpdated(PerformanceProfile& profile) {
    const bool isMet = IsMetBy(profile);
    if (m_onDependencyNotMet == Behaviour::Hide) return GetObject().SetActive(isMet);
    if (isMet) return;
    if (m_onDependencyNotMet == Behaviour::Destroy) GetObject().Destroy();
    else m_triggeredEvent();
}

}
