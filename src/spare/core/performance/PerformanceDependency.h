#pragma once
#include "core/performance/PerformanceFollower.h"

namespace Quovell {

// Its object is meant for certain levels of a feature. Under other profiles it is hidden or destroyed, or calls are
// made.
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
