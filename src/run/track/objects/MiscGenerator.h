#pragma once
#include "run/track/obstacles/HazardGenerator.h"

// Creates springs, SpringTVs, distance signs and boost pads. Takes them from the pool on the same object.
class MiscGenerator : public HazardGenerator {
    DESCRIBE(MiscGenerator, HazardGenerator)
};
