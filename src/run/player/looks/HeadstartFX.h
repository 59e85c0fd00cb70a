#pragma once
#include "run/player/looks/RushFX.h"

// What surrounds the character in a head start. Beside his body.
class HeadstartFX : public RushFX {
    void OnUpdate() override;

    DESCRIBE(HeadstartFX, RushFX)
};
