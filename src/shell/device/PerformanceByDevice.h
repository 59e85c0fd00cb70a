#pragma once
#include "core/performance/PerformanceProfile.h"
#include "shell/device/SupportedDevices.h"

// Puts the performance profile of the device's tier in force. Stands behind the ScalablePerformance, on its object.
class PerformanceByDevice : public Component {
protected:
    void OnCreate() override;

private:
    struct Choice {
        SupportedDevices::android tiers{};
        Ref<PerformanceProfile> profile;

        DESCRIBE(Choice, void, tiers, profile)
    };

    std::vector<Choice> m_choices; // the first that fits; without one the default profile stays

    DESCRIBE(PerformanceByDevice, Component, m_choices)
};
