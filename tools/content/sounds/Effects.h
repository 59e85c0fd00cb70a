#pragma once
#include "content/sounds/Samples.h"
#include "engine/base/Type.h"

// What is done to a whole mix.
namespace content {

// Repeats that swing from side to side and grow duller.
struct Echo {
    float Tail() const;
    void Add(const Samples& in, Samples& out) const;

    float time = 0.12f, feedback = 0.35f;
    DESCRIBE(Echo, void, time, feedback)
};

// The sound of a room, which loses 60 dB in its `time`.
struct Room {
    float Tail() const { return time; }
    void Add(const Samples& in, Samples& out) const;

    float time = 1;
    DESCRIBE(Room, void, time)
};

// Takes out what is too low to be heard.
void RemoveRumble(Samples& samples);
// Cuts it to that length, and lets what rang on beyond sound at the start, as it does in every round but the first.
void FoldIntoLoop(Samples& samples, std::size_t length);
// Ends it there, softly.
void CutOff(Samples& samples, std::size_t length);
// Cuts off the silence at the end.
void TrimEnd(Samples& samples);

float Peak(const Samples& samples);
float RootMeanSquare(const Samples& samples);
// How loud its loudest moment is to the ear, in LUFS.
float Loudness(const Samples& samples);
bool IsAudible(const Samples& samples); // not silent, and all of them numbers
void Amplify(Samples& samples, float gain);
// Turns the level down just before every peak above the ceiling, and up again after it. The end leads into the start.
void Limit(Samples& samples, float ceiling);

}
