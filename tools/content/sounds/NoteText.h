#pragma once
#include "engine/base/Result.h"
#include <optional>
#include <string_view>
#include <vector>

// Parsers for melodies, rhythms and chords as they are written in content.
namespace content {

// Returns the MIDI note number of a note such as "C4" (60), "F#5" or "Bb3".
std::optional<int> ParseKey(std::string_view text);

struct Chord {
    // Reads a chord such as "C", "F#m" or "Bbmaj7". "G/B" is a G with the bass note B.
    static engine::Result<Chord> Parse(std::string_view text);

    // Returns the MIDI note number of a tone of the chord. `degree` is 1 for the bass, 3, 5 or 7 for another tone of
    // the chord, and 8 for the bass an octave higher. The chord's root is within 6 semitones of the C of `octave`.
    int Degree(int degree, int octave) const;
    // Returns all tones of the chord within the octave that begins at the C of `octave`. So the tones only move in
    // small steps from one chord to the next.
    std::vector<int> Voiced(int octave) const;

    int root = 0, bass = 0;
    int third = 4, fifth = 7;
    std::optional<int> added; // sixth, seventh or ninth
};

// Reads the chords of each bar: "C | F G" has two bars. Without any "|", each chord lasts one bar.
engine::Result<std::vector<std::vector<Chord>>> ParseChordRow(std::string_view text);

// A melody or a rhythm. Each word of its text is one step:
//   C5, C5+E5  notes                       x  a hit at the instrument's own pitch; X is loud, o soft
//   1 3 5 8    tones of the chord; _5 is an octave lower        c  the whole chord
//   .  a rest     -  holds the last note     |  a bar line
// After a note, "!" makes it louder, "?" softer and ":3" three steps long. With "~" before it, it glides from the last
// note. Hits, rests and holds need no blanks between them: "x..ox.X."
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
    std::vector<int> barLines; // the numbers of the steps that follow a bar line
    int steps = 0;
};

}
