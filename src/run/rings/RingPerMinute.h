#pragma once
#include "core/Engine.h"

// Measures how many rings a minute of this run has brought, for those who tune the game. On the ring object.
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
