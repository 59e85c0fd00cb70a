#pragma once
#include "core/Engine.h"

// Rolls a tilted object back towards level, in game time.
class VriskParticleTwizzler : public Component {
protected:
    void OnUpdate() override;

    DESCRIBE(VriskParticleTwizzler, Component)
};
