#include "shell/device/PerformanceByDevice.h"
#include "core/performance/ScalablePerformance.h"

REGISTER_TYPE(PerformanceByDevice);

void PerformanceByDevice::OnCreate() {
    for (const Choice& choice : m_choices)
        if (HasFlag(choice.tiers, SupportedDevices::getAndroidDevicePower()))
            return GetObject().Get<ScalablePerformance>().SetPerformanceProfile(*choice.profile);
}
