#pragma once
#include "content/sounds/Effects.h"
#include "content/sounds/NoteText.h"
#include "content/sounds/Tone.h"
#include <map>

namespace content {

// Mixes the notes of one sound or piece of music, and adds echo and room.
class Mix {
public:
    // When and how a note of a phrase is played.
    struct Cue {
        double time = 0;
        float seconds = 0;
        Chord chord;
        int transpose = 0; // in semitones; hits ("x") are not transposed
    };

    // The instrument must outlive the mix.
    void Play(const Instrument& instrument, const Phrase::Note& note, const Cue& cue);
    // Returns the mix, which ends when the last echo has died away.
    Samples Finish(const Echo& echo, const Room& room) &&;

private:
    // The tones that one instrument has played so far. Music often repeats a tone, so it is rendered only once.
    struct Part {
        std::map<Tone, Samples> rendered;
        std::optional<float> lastKey;
        int count = 0;
    };

    void Add(const Instrument& instrument, const Samples& samples, double time, Sample gain);

    std::map<const Instrument*, Part> m_parts;
    Samples m_dry, m_toEcho, m_toRoom;
};

// Reports values of the echo and the room that are out of range. `data` is the YAML that contains these values.
void CheckEffects(Loader& loader, const Authored& data, const Echo& echo, const Room& room);

}
