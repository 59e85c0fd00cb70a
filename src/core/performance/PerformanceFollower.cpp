#include "core/performance/PerformanceFollower.h"
#include "core/performance/ScalablePerformance.h"
#include "core/systems/SystemRef.h"

namespace Quovell {

REGISTER_TYPE(PerformanceFollower);

void PerformanceFollower::StartFollowing() {
    const SystemRef<ScalablePerformance> performance;
    performance.OnSystemStartup() += Bind<&PerformanceFollower::OnScalablePerformanceStartup>(this);
    performance.OnSystemShutdown() += Bind<&PerformanceFollower::OnScalablePerformanceShutdown>(this);
    if (performance) OnScalablePerformanceStartup(*performance);
}

void PerformanceFollower::StopFollowing() {
    const SystemRef<ScalablePerformance> performance;
    performance.OnSystemStartup() -= Bind<&PerformanceFollower::OnScalablePerformanceStartup>(this);
    performance.OnSystemShutdown() -= Bind<&PerformanceFollower::OnScalablePerformanceShutdown>(this);
    if (performance) OnScalablePerformanceShutdown(*performance);
}

void PerformanceFollower::OnScalablePerformanceStartup(ScalablePerformance& performance) {
    performance.OnProfileUpdated().Add(Bind<&PerformanceFollower::OnPerformanceProfileUpdated>(this));
    if (const Ref<PerformanceProfile> active = performance.ActiveProfile()) OnPerformanceProfileUpdated(*active);
}

void PerformanceFollower::OnScalablePerformanceShutdown(ScalablePerformance& performance) {
    performance.OnProfileUpdated().Remove(Bind<&PerformanceFollower::OnPerformanceProfileUpdated>(this));
}

}
