#pragma once
#include <string>
#include <string_view>

namespace Quovell {

// Battery and network figures from the native side. This platform has none that measures, so asking logs an error.
class QVHealthMonitor {
public:
    struct HealthData {
        // "battery,sent,received". A part that is no number counts as 0; another count of parts is logged.
        static HealthData Parse(std::string_view text);
        bool operator==(const HealthData&) const = default;

        int batteryLevel = 0, networkSent = 0, networkReceived = 0;
    };

    static void Start() {}
    static void Stop() {}
    static std::string GetDeviceHealthData() { return {}; }
    static HealthData GetHealthData() { return HealthData::Parse(GetDeviceHealthData()); }
};

}
