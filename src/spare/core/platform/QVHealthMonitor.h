#pragma once
#include <string>
#include <string_view>

namespace Quovell {

// A stub for reading a phone's battery and network data. GetHealthData always logs an error and returns zeros.
class QVHealthMonitor {
public:
    struct HealthData {
        // Parses a text such as "80,1000,2000": the battery level, the network data sent, and the network data
        // received. Invalid numbers become 0. Logs an error unless the text has three parts.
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
