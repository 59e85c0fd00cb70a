#pragma once
#include "core/performance/PerformanceFollower.h"

namespace Quovell {

// Hides its object if the performance profile doesn't meet a requirement. Content files can choose to destroy the
// object or run callbacks instead.
class PerformanceDependency : public PerformanceFollower {
public:
    ENUMERATION(Comparison, GreaterThanOrEqual, LessThan, Exactly)
    ENUMERATION(Behaviour, TriggerEvent, Hide, Destroy)

protected:
    void OnCreate() override { StartFollowing(); }
    void OnPerformanceProfileUpdated(PerformanceProfile& profile) override;

private:
    bool IsMetBy(const PerformanceProfile& profile) const;

    PerformanceProfile::PerformanceAttribute m_requiredPerformanceAttribute;
    Comparison m_comparison = Comparison::GreaterThanOrEqual;
    Behaviour m_onDependencyNotMet = Behaviour::Hide;
    CallbackList<> m_triggeredEvent;

    DESCRIBE(PerformanceDependency, PerformanceFollower, m_requiredPerformanceAttribute, m_comparison,
             m_onDependencyNotMet, m_triggeredEvent)
};

}

using Quovell::PerformanceDependency;
