#pragma once
#include "shell/device/SupportedDevices.h"

// Sets the quality level of the graphics for the device's tier. Lives in the global scene.
class QualityLevels : public Component {
public:
    void SetQualityLevel();

protected:
    void OnCreate() override { SetQualityLevel(); }

private:
    // The index is the quality level, and the element lists the device tiers that use this level.
    std::vector<SupportedDevices::Support> m_qualityLevels;

    DESCRIBE(QualityLevels, Component, m_qualityLevels)
};
