#pragma once
#include "shell/device/SupportedDevices.h"

// Chooses the quality level of the picture by the device's tier. Lives in the global scene.
class QualityLevels : public Component {
public:
    void SetQualityLevel();

protected:
    void OnCreate() override { SetQualityLevel(); }

private:
    std::vector<SupportedDevices::Support> m_qualityLevels; // authored: its place is the level

    DESCRIBE(QualityLevels, Component, m_qualityLevels)
};
