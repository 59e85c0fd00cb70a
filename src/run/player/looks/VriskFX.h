#pragma once
#include "common/AppModes.h"
#include "run/player/looks/RushFX.h"

// What surrounds the character in a boost. Beside his body.
class VriskFX : public RushFX {
public:
    // Holds it on whether or not he boosts, or lets it go.
    void ForceIsVriskFXActive(bool active) { Show(m_locked = active); }

private:
    void OnStart() override;
    void OnUpdate() override;
    void Event_ResetGameState(AppMode mode);

    float m_rollYOffset = -1; // while he is a ball

    float m_basePositionY = 0;
    bool m_locked = false;

    DESCRIBE(VriskFX, RushFX, m_rollYOffset)
};
