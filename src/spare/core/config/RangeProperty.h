#pragma once
#include "core/Engine.h"

// Ranges for random values, set in the content files. Min and Max are included.
namespace Quovell {

struct RangeProperty {
    float NextValue() const { return Random::Range(Min, Max); }

    float Min = 0, Max = 0;

    DESCRIBE(RangeProperty, void, Min, Max)
};

struct RangePropertyInt {
    int NextValue() const { return Random::Range(Min, Max + 1); }

    int Min = 0, Max = 0;

    DESCRIBE(RangePropertyInt, void, Min, Max)
};

}
