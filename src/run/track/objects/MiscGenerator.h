#pragma once
#include "run/track/obstacles/HazardGenerator.h"

// Makes springs, their screens, distance screens and boost pads from the pool on its object.
class MiscGenerator : public HazardGenerator {
    DESCRIBE(MiscGenerator, HazardGenerator)
};
