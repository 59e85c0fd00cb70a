#pragma once
#include "common/AppModes.h"
#include "run/player/looks/RushFX.h"

// Shows the effect around the character during a boost. Sits on a child of the runner's object.
class VriskFX : public RushFX {
public:
    // `true` shows the effect even without a boost. `false` goes back to showing it only during boosts.
    void ForceIsVriskFXActive(bool active) { Show(m_locked = active); }

private:
    void OnStart() override;
    void OnUpdate() override;
    void Event_ResetGameState(AppMode mode);

    float m_rollYOffset = -1; // vertical offset of the effect while the character is a ball; negative is down

    float m_basePositionY = 0;
    bool m_locked = false;

    DESCRIBE(VriskFX, RushFX, m_rollYOffset)
};
