#pragma once
#include <cmath>

// Returns the pitch factor for a note in a pentatonic scale, whose notes all sound good together. Five steps make an
// octave.
inline float PitchOfStep(int step) {
    constexpr int semitones[] = {0, 2, 5, 7, 9};
    return std::exp2(float(step / 5) + float(semitones[step % 5]) / 12);
}
