#pragma once
#include "core/Engine.h"

class BossAnimationController;
class BossAudioController;
class BossMovementController;
class BossVisualController;

// Base class of a boss's behaviours, such as flying past the runner or firing missiles. The Boss component enables each
// behaviour only in certain phases of the battle.
class BossBehaviour : public Component {
protected:
    void OnDisable() override { StopRoutines(); }

    BossMovementController& Movement() const;
    BossAnimationController& Animation() const;
    BossAudioController& Sounds() const;
    BossVisualController& Visuals() const;

    // Waits until the boss's SplineDistanceTravelled() is at least `distance`.
    Routine UntilTravelled(float distance);

    DESCRIBE(BossBehaviour, Component)
};
