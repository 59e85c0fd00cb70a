#pragma once
#include "content/sounds/Samples.h"
#include "engine/base/Type.h"

// Effects for a whole mix.
namespace content {

// An echo that alternates between left and right and becomes duller each time.
struct Echo {
    float Tail() const;
    void Add(const Samples& in, Samples& out) const;

    float time = 0.12f, feedback = 0.35f;
    DESCRIBE(Echo, void, time, feedback)
};

// The reverberation of a room. It loses 60 dB in `time` seconds.
struct Room {
    float Tail() const { return time; }
    void Add(const Samples& in, Samples& out) const;

    float time = 1;
    DESCRIBE(Room, void, time)
};

// Removes frequencies that are too low to be heard.
void RemoveRumble(Samples& samples);
// Makes a loop of this length. What still sounds after its end is added to the start, as if the loop had already played
// once.
void FoldIntoLoop(Samples& samples, std::size_t length);
// Ends the sound after this length, with a short fade.
void CutOff(Samples& samples, std::size_t length);
// Cuts off the silence at the end.
void TrimEnd(Samples& samples);

float Peak(const Samples& samples);
float RootMeanSquare(const Samples& samples);
// Returns the loudness of the loudest moment in LUFS.
float Loudness(const Samples& samples);
bool IsAudible(const Samples& samples); // not silent, and without infinite or invalid numbers
void Amplify(Samples& samples, float gain);
// Lowers the volume around each peak that is above the ceiling. Treats the sound as a loop: a peak at the end also
// lowers the start.
void Limit(Samples& samples, float ceiling);

}
