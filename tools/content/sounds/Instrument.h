#pragma once
#include "content/Recipe.h"

namespace content {

// A pitch as a MIDI note number: 60 is C4, 69 is 440 Hz. Content has a note such as F#5, or a frequency in Hz.
struct Pitch {
    float key = 69;
};
void LoadAuthored(Pitch& pitch, const Authored& data, Loader& loader);

// The loader only copies the YAML data of such a field. The recipe's own code reads the data.
struct Unread {
    Authored data;
};
inline void LoadAuthored(Unread& field, const Authored& data, Loader&) { field.data = data; }

// How the notes of one voice sound. Times are in seconds, intervals in semitones. A `decay` is the time in which
// something loses 40 dB; with 0, it doesn't fade.
struct Instrument {
    ENUMERATION(Wave, sine, triangle, saw, square, noise)
    ENUMERATION(Pass, low, band, high)

    // Frequency modulation: a sine wave shifts the phase of the main wave. For bells, electric pianos and growls.
    struct Modulator {
        float ratio = 1, depth = 0, decay = 0;
        DESCRIBE(Modulator, void, ratio, depth, decay)
    };
    // An additional sine wave, at `ratio` times the frequency of the note.
    struct Partial {
        float ratio = 2, level = 0.5f, decay = 0;
        DESCRIBE(Partial, void, ratio, level, decay)
    };
    // Additional noise above a frequency in Hz, for breath or the rattle of a drum.
    struct Hiss {
        float level = 0, decay = 0, above = 2000;
        DESCRIBE(Hiss, void, level, decay, above)
    };
    // A filter whose cutoff frequency moves from `from` to `cutoff` (in Hz) within `time`.
    struct Filter {
        Pass pass = Pass::low;
        float cutoff = 0, from = 0, time = 0.2f, resonance = 0;
        DESCRIBE(Filter, void, pass, cutoff, from, time, resonance)
    };
    struct Wobble {
        float depth = 0, rate = 5.5f, delay = 0;
        DESCRIBE(Wobble, void, depth, rate, delay)
    };

    std::string like; // the instrument in the library on which this one is based

    Wave wave = Wave::sine;
    float width = 0.5f;  // pulse width of a square wave
    int unison = 1;      // number of copies, spread over the stereo field
    float detune = 0.1f; // in semitones; the copies are spread from -detune to +detune
    Modulator fm;
    std::vector<Partial> partials;
    Hiss hiss;

    Pitch pitch;    // for notes that are written as "x"
    int octave = 4; // for chords and their tones
    float transpose = 0;
    float bend = 0, bendTime = 0.08f; // how far off its pitch a note begins, and for how long
    float slide = 0;                  // how far the pitch has moved at the end of a note
    std::vector<float> arpeggio;
    float arpeggioStep = 0.05f;
    Wobble vibrato, tremolo;

    float attack = 0.002f, decay = 0.3f, sustain = 0, release = 0.08f;
    Filter filter;
    float drive = 0;

    float volume = 1, pan = 0;
    // How much further to the right each higher octave is. Added to `pan`.
    float spread = 0;
    float echo = 0, room = 0; // how much of the voice goes through the echo and the room

    DESCRIBE(Instrument, void, like, wave, width, unison, detune, fm, partials, hiss, pitch, octave, transpose, bend,
             bendTime, slide, arpeggio, arpeggioStep, vibrato, tremolo, attack, decay, sustain, release, filter, drive,
             volume, pan, spread, echo, room)
};

// The ready-made instruments of content/sounds/_instruments.yaml, for one job.
class InstrumentLibrary {
public:
    explicit InstrumentLibrary(Job& job);

    bool Has(std::string_view name) const { return m_instruments.Find(name); }
    // Loads an instrument. `data` is the name of an instrument in the library, or a map of fields. If the map has the
    // key `like`, its fields change a copy of that library instrument.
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

// Reports a mistake if the value isn't between `least` and `most`.
void CheckRange(Loader& loader, const Authored& data, std::string_view key, float value, float least, float most);
std::vector<std::string_view> KeysOf(const Authored& map);

}
