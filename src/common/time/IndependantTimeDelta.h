#pragma once
#include "core/Engine.h"

// Measures each frame in real time, for all that moves whatever the time scale is. A stall counts as one short frame.
// One for the whole game; it takes its step before all others.
class IndependantTimeDelta : public Component {
public:
    // 0 until its first step.
    static float Delta() { return Shared<Step>().seconds; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Step {
        float seconds = 0;
    };

    float m_maximumTimeStep = 0.1f; // authored
    double m_previousTime = 0;

    DESCRIBE(IndependantTimeDelta, Component, m_maximumTimeStep)
};
