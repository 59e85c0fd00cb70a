#pragma once
#include "core/Engine.h"

// Measures the real time of each frame, for everything that moves independently of the time scale. A frame never counts
// as more than m_maximumTimeStep. Updated before all other components.
class IndependantTimeDelta : public Component {
public:
    // Returns the real time between the last two frames, in seconds.
    static float Delta() { return Shared<Step>().seconds; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Step {
        float seconds = 0;
    };

    float m_maximumTimeStep = 0.1f; // seconds
    double m_previousTime = 0;

    DESCRIBE(IndependantTimeDelta, Component, m_maximumTimeStep)
};
