#pragma once
#include "core/Engine.h"

// Lets a plain water take the height of the zone's track.
class WaterSimple : public Component {
protected:
    void OnCreate() override;

    DESCRIBE(WaterSimple, Component)
};
