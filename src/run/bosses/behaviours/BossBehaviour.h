#pragma once
#include "core/Engine.h"

class BossAnimationController;
class BossAudioController;
class BossMovementController;
class BossVisualController;

// What a boss does in some phases of a battle. The Boss on the same object switches it on and off, and all that it is
// doing ends when it is switched off.
class BossBehaviour : public Component {
protected:
    void OnDisable() override { StopRoutines(); }

    BossMovementController& Movement() const;
    BossAnimationController& Animation() const;
    BossAudioController& Sounds() const;
    BossVisualController& Visuals() const;

    // Until the boss's own tracker has come this far.
    Routine UntilTravelled(float distance);

    DESCRIBE(BossBehaviour, Component)
};
