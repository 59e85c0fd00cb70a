#pragma once
#include "engine/maths/CosmeticChance.h"
#include <cmath>

// Returns the pitch factor for a note in a pentatonic scale, whose notes all sound good together. Five steps make an
// octave.
inline float PitchOfStep(int step) {
    constexpr int semitones[] = {0, 2, 5, 7, 9};
    return std::exp2(float(step / 5) + float(semitones[step % 5]) / 12);
}

// Returns a slightly random pitch factor. A sound that is played often then varies without being out of tune.
inline float NearlyOwnPitch() { return engine::CosmeticChance().NextFloat(0.95f, 1.05f); }
