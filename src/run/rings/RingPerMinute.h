#pragma once
#include "core/Engine.h"

// For developers: measures how many rings per minute the player has earned in this run. Lives on the same object as the
// RingGenerator.
class RingPerMinute : public Component {
public:
    static float Current() { return Shared<Figure>().current; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Figure {
        float current = 0;
    };
    void Event_OnNewGameStarted() { m_currentRunningTime = 0; }

    float m_currentRunningTime = 0;

    DESCRIBE(RingPerMinute, Component)
};
