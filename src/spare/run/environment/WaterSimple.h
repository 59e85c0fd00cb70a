#pragma once
#include "core/Engine.h"

// Makes a simple water surface move up and down with the track, which can have a different height in each zone.
class WaterSimple : public Component {
protected:
    void OnCreate() override;

    DESCRIBE(WaterSimple, Component)
};
