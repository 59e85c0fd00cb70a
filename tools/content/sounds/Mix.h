#pragma once
#include "content/sounds/Effects.h"
#include "content/sounds/NoteText.h"
#include "content/sounds/Tone.h"
#include <map>

namespace content {

// Gathers the notes of one sound or piece of music, and sends them through echo and room. One for each job.
class Mix {
public:
    // When and how a note of a phrase is played.
    struct Cue {
        double time = 0;
        float seconds = 0;
        Chord chord;
        int transpose = 0; // hits stay where they are
    };

    // The instrument must outlive the mix.
    void Play(const Instrument& instrument, const Phrase::Note& note, const Cue& cue);
    // Until the last echo has died away.
    Samples Finish(const Echo& echo, const Room& room) &&;

private:
    // What one instrument has played so far. Music repeats itself, so most tones need not be rendered again.
    struct Part {
        std::map<Tone, Samples> rendered;
        std::optional<float> lastKey;
        int count = 0;
    };

    void Add(const Instrument& instrument, const Samples& samples, double time, Sample gain);

    std::map<const Instrument*, Part> m_parts;
    Samples m_dry, m_toEcho, m_toRoom;
};

// Tells what is wrong with the two, as written in `data`.
void CheckEffects(Loader& loader, const Authored& data, const Echo& echo, const Room& room);

}
