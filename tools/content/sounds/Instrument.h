#pragma once
#include "content/Recipe.h"

namespace content {

// A pitch as the number of a piano key: 60 is C4, 69 is 440 Hz. Authored as a note such as F#5, or in Hz.
struct Pitch {
    float key = 69;
};
void LoadAuthored(Pitch& pitch, const Authored& data, Loader& loader);

// A field of a recipe that is read by hand, later.
struct Unread {
    Authored data;
};
inline void LoadAuthored(Unread& field, const Authored& data, Loader&) { field.data = data; }

// How the notes of one voice sound. Times are seconds, intervals semitones. Whatever dies away does so by 40 dB in
// its `decay`; a decay of 0 never does.
struct Instrument {
    ENUMERATION(Wave, sine, triangle, saw, square, noise)
    ENUMERATION(Pass, low, band, high)

    // A sine that bends the wave's phase: bells, electric pianos, growls.
    struct Modulator {
        float ratio = 1, depth = 0, decay = 0;
        DESCRIBE(Modulator, void, ratio, depth, decay)
    };
    // A sine beside the wave.
    struct Partial {
        float ratio = 2, level = 0.5f, decay = 0;
        DESCRIBE(Partial, void, ratio, level, decay)
    };
    // Noise beside the wave: breath, the rattle of a drum.
    struct Hiss {
        float level = 0, decay = 0, above = 2000;
        DESCRIBE(Hiss, void, level, decay, above)
    };
    // Its cutoff sweeps from `from` to `cutoff`, in Hz.
    struct Filter {
        Pass pass = Pass::low;
        float cutoff = 0, from = 0, time = 0.2f, resonance = 0;
        DESCRIBE(Filter, void, pass, cutoff, from, time, resonance)
    };
    struct Wobble {
        float depth = 0, rate = 5.5f, delay = 0;
        DESCRIBE(Wobble, void, depth, rate, delay)
    };

    std::string like; // an instrument of the library

    Wave wave = Wave::sine;
    float width = 0.5f;  // of a square
    int unison = 1;      // copies, spread over the stereo field and ...
    float detune = 0.1f; // ... this far up and down
    Modulator fm;
    std::vector<Partial> partials;
    Hiss hiss;

    Pitch pitch;    // of a hit "x"
    int octave = 4; // of the tones of chords
    float transpose = 0;
    float bend = 0, bendTime = 0.08f; // a note begins this far off
    float slide = 0;                  // and has moved this far at its end
    std::vector<float> arpeggio;
    float arpeggioStep = 0.05f;
    Wobble vibrato, tremolo;

    float attack = 0.002f, decay = 0.3f, sustain = 0, release = 0.08f;
    Filter filter;
    float drive = 0;

    float volume = 1, pan = 0;
    float spread = 0;         // how much further right each octave lies; the middle of `octave` lies at `pan`
    float echo = 0, room = 0; // how much of it goes there

    DESCRIBE(Instrument, void, like, wave, width, unison, detune, fm, partials, hiss, pitch, octave, transpose, bend,
             bendTime, slide, arpeggio, arpeggioStep, vibrato, tremolo, attack, decay, sustain, release, filter, drive,
             volume, pan, spread, echo, room)
};

// The ready-made instruments of content/sounds/_instruments.yaml, for one job.
class InstrumentLibrary {
public:
    explicit InstrumentLibrary(Job& job);

    bool Has(std::string_view name) const { return m_instruments.Find(name); }
    // `data` is the name of one of them, or fields that may build on one with `like`.
    template <std::derived_from<Instrument> T> T Load(const Authored& data) {
        T instrument;
        if (const Authored* like = data.IsText() ? &data : data.Find("like")) LoadNamed(instrument, *like, 0);
        if (!data.IsText()) m_job.Load(instrument, data);
        Check(instrument, data);
        return instrument;
    }

private:
    void LoadNamed(Instrument& instrument, const Authored& name, std::size_t depth);
    void Check(const Instrument& instrument, const Authored& data);

    Job& m_job;
    Authored m_instruments;
};

// Tells the mistake unless the value lies between the two.
void CheckRange(Loader& loader, const Authored& data, std::string_view key, float value, float least, float most);
// The keys of a map.
std::vector<std::string_view> KeysOf(const Authored& map);

}
