#pragma once
#include "core/performance/PerformanceProfile.h"

namespace Quovell {

class ScalablePerformance;

// Base class of components that react to the active PerformanceProfile and to each later one, even while their object
// is inactive.
class PerformanceFollower : public Component {
protected:
    virtual void OnPerformanceProfileUpdated(PerformanceProfile& profile) = 0;

    // Calls OnPerformanceProfileUpdated with the active profile, and later with each new one. Also works if the
    // ScalablePerformance is created later, or replaced.
    void StartFollowing();
    void StopFollowing();

private:
    void OnScalablePerformanceStartup(ScalablePerformance& performance);
    void OnScalablePerformanceShutdown(ScalablePerformance& performance);

    DESCRIBE(PerformanceFollower, Component)
};

}
