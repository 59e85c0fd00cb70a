#pragma once
#include "run/player/looks/RushFX.h"

// Shows the effect around the character during a head start. Sits on a child of the runner's object.
class HeadstartFX : public RushFX {
    void OnUpdate() override;

    DESCRIBE(HeadstartFX, RushFX)
};
