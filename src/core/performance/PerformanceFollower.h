#pragma once
#include "core/performance/PerformanceProfile.h"

namespace Quovell {

class ScalablePerformance;

// The base of a component that acts on the profile in force and on every later one, also while its object is off.
class PerformanceFollower : public Component {
protected:
    virtual void OnPerformanceProfileUpdated(PerformanceProfile& profile) = 0;

    // The ScalablePerformance may come later, or be replaced.
    void StartFollowing();
    void StopFollowing();

private:
    void OnScalablePerformanceStartup(ScalablePerformance& performance);
    void OnScalablePerformanceShutdown(ScalablePerformance& performance);

    DESCRIBE(PerformanceFollower, Component)
};

}
