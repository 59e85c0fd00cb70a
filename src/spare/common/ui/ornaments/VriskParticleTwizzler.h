#pragma once
#include "core/Engine.h"

// Rolls a tilted object back until it is upright. Stops while the game is paused.
class VriskParticleTwizzler : public Component {
protected:
    void OnUpdate() override;

    DESCRIBE(VriskParticleTwizzler, Component)
};
