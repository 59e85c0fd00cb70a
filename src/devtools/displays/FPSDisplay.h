#pragma once
#include "core/Engine.h"

// Measures the frames per second, and updates the text every half second.
class FPSDisplay : public Component {
protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    float updateInterval = 0.5f;

    double lastInterval = 0;
    int frames = 0;
    float fps = 0;
    std::string m_FPS;

    DESCRIBE(FPSDisplay, Component, m_FPS, updateInterval)
};
