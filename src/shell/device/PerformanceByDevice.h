#pragma once
#include "core/performance/PerformanceProfile.h"
#include "shell/device/SupportedDevices.h"

// Applies the performance profile that suits the speed of the device. In the content file, the same object must have a
// ScalablePerformance, listed before this component.
class PerformanceByDevice : public Component {
protected:
    void OnCreate() override;

private:
    struct Choice {
        SupportedDevices::android tiers{};
        Ref<PerformanceProfile> profile;

        DESCRIBE(Choice, void, tiers, profile)
    };

    // Performance profiles, each with the device tiers (speed classes) for which it is meant. The first profile that
    // fits the device is used.
    std::vector<Choice> m_choices;

    DESCRIBE(PerformanceByDevice, Component, m_choices)
};
