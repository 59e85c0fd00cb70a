#pragma once
#include "core/Engine.h"

// Counts the frames of each half second.
class FPSDisplay : public Component {
protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    float updateInterval = 0.5f; // authored

    double lastInterval = 0;
    int frames = 0;
    float fps = 0;
    std::string m_FPS;

    DESCRIBE(FPSDisplay, Component, m_FPS, updateInterval)
};
