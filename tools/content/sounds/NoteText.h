#pragma once
#include "engine/base/Result.h"
#include <optional>
#include <string_view>
#include <vector>

// Melodies, rhythms and chord rows as they are written in recipes.
namespace content {

// "C4" is 60; "F#5", "Bb3".
std::optional<int> ParseKey(std::string_view text);

struct Chord {
    // A root and a kind, perhaps over another bass: "C", "F#m", "Bbmaj7", "G/B".
    static engine::Result<Chord> Parse(std::string_view text);

    // 1 is the bass, 3, 5 and 7 the chord's own tones, 8 the octave, and so on. The root lies between the F# below and
    // the F above that octave's C.
    int Degree(int degree, int octave) const;
    // All its tones within the octave that begins at that C, so that a row of chords moves in small steps.
    std::vector<int> Voiced(int octave) const;

    int root = 0, bass = 0;
    int third = 4, fifth = 7;
    std::optional<int> added; // sixth, seventh or ninth
};

// Bars stand between "|" and are shared by their chords; without any "|" each chord has a bar.
engine::Result<std::vector<std::vector<Chord>>> ParseChordRow(std::string_view text);

// One word is one step:
//   C5, C5+E5  notes                       x  a hit at the instrument's own pitch; X is loud, o soft
//   1 3 5 8    tones of the chord; _5 is an octave lower        c  the whole chord
//   .  a rest     -  holds the last note     |  a bar line
// After a word, ! makes it louder, ? softer and :3 three steps long; ~ before it glides from the last note.
// Hits, rests and holds need no blanks between them: "x..ox.X."
struct Phrase {
    struct Note {
        enum class Kind { Key, Degree, WholeChord, Hit };

        Kind kind = Kind::Hit;
        int number = 0, octaves = 0;
        int step = 0, steps = 1;
        float strength = 1;
        bool glides = false;
    };

    static engine::Result<Phrase> Parse(std::string_view text);

    std::vector<Note> notes;
    std::vector<int> barLines; // the steps before which they stand
    int steps = 0;
};

}
