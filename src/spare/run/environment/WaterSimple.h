#pragma once
#include "core/Engine.h"

// Moves a water surface up and down with the track, whose height can differ from zone to zone.
class WaterSimple : public Component {
protected:
    void OnCreate() override;

    DESCRIBE(WaterSimple, Component)
};
