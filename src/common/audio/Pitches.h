#pragma once
#include "engine/maths/CosmeticChance.h"
#include <cmath>

// Pitches to play a clip at.

// Each step is a tone higher than the last, on a scale in which all tones agree; five make an octave.
inline float PitchOfStep(int step) {
    constexpr int semitones[] = {0, 2, 5, 7, 9};
    return std::exp2(float(step / 5) + float(semitones[step % 5]) / 12);
}

// For what is heard again and again: never quite the same, and never out of tune.
inline float NearlyOwnPitch() { return engine::CosmeticChance().NextFloat(0.95f, 1.05f); }
