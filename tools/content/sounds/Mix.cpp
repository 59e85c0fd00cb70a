/*
 * Turns notes into one stereo buffer. Each note becomes one or more keys, each key becomes a tone
 * that is rendered or taken from the instrument's store, and the tone is added to three buses:
 * dry, to the echo and to the room. Finish runs the two effect buses through their effects into
 * the dry one and then moves it out, so it comes after the last Play.
 */
#include "content/sounds/Mix.h"
#include <algorithm>
#include <cmath>

namespace content {
namespace {

using Kind = Phrase::Note::Kind;

// The number of slightly different versions of a drum hit. Identical hits would tire the ear.
constexpr int hitVariants = 4;

// A hit returns before the transposition is added. An octave shift changes degrees and whole
// chords; a written key such as C4 ignores it.
std::vector<float> KeysOf(const Instrument& instrument, const Phrase::Note& note, const Mix::Cue& cue) {
    if (note.kind == Kind::Hit) return {instrument.pitch.key};
    const int octave = instrument.octave + note.octaves;
    const std::vector<int> written = note.kind == Kind::WholeChord ? cue.chord.Voiced(octave)
                                     : note.kind == Kind::Degree   ? std::vector{cue.chord.Degree(note.number, octave)}
                                                                   : std::vector{note.number};
    std::vector<float> keys;
    for (const int key : written) keys.push_back(key + cue.transpose);
    return keys;
}

// Returns the gain of the left and the right side. The note is equally loud for any pan.
Sample GainOf(const Instrument& instrument, float key) {
    // The middle of the instrument's octave is the centre of the spread. With octave 4, key 60
    // gives -0.5, key 66 gives 0 and key 72 gives 0.5.
    const float octaves = (key - 12 * (instrument.octave + 1)) / 12 - 0.5f;
    const float pan = std::clamp(instrument.pan + instrument.spread * octaves, -1.0f, 1.0f);
    return instrument.volume * glm::sqrt(Sample(1 - pan, 1 + pan));
}

void AddInto(Samples& bus, const Samples& samples, std::size_t start, Sample gain) {
    // An instrument that sends nothing to an effect leaves that bus empty, and AddThrough then
    // skips the effect.
    if (gain == Sample()) return;
    bus.resize(std::max(bus.size(), start + samples.size()));
    for (std::size_t i = 0; i < samples.size(); ++i) bus[start + i] += gain * samples[i];
}

template <class Effect> void AddThrough(const Effect& effect, Samples& bus, Samples& out) {
    if (bus.empty()) return;
    bus.resize(bus.size() + SampleCount(effect.Tail()));
    out.resize(std::max(out.size(), bus.size()));
    effect.Add(bus, out);
}

}

void Mix::Play(const Instrument& instrument, const Phrase::Note& note, const Cue& cue) {
    Part& part = m_parts[&instrument];
    const std::vector<float> keys = KeysOf(instrument, note, cue);
    for (const float key : keys) {
        // The glide is the distance back to the last key, so the tone starts there; an
        // instrument's first note has none. Hits cycle through four seeds.
        const Tone tone{.key = key,
                        .seconds = cue.seconds,
                        .glide = note.glides ? part.lastKey.value_or(key) - key : 0,
                        .seed = int(key) + (note.kind == Kind::Hit ? part.count++ % hitVariants : 0)};
        Samples& samples = part.rendered[tone];
        if (samples.empty()) samples = Render(instrument, tone);
        // Dividing by the root of the number of keys keeps the power of a chord near that of one
        // note: three keys play at 0.58 each.
        Add(instrument, samples, cue.time, note.strength / std::sqrt(float(keys.size())) * GainOf(instrument, key));
    }
    // This is set after the loop, so all keys of a chord glide from the note before it.
    part.lastKey = keys.back();
}

void Mix::Add(const Instrument& instrument, const Samples& samples, double time, Sample gain) {
    AddInto(m_dry, samples, SampleCount(time), gain);
    AddInto(m_toEcho, samples, SampleCount(time), gain * instrument.echo);
    AddInto(m_toRoom, samples, SampleCount(time), gain * instrument.room);
}

Samples Mix::Finish(const Echo& echo, const Room& room) && {
    // Each effect reads its own bus, so the room does not get the echo's output.
    AddThrough(echo, m_toEcho, m_dry);
    AddThrough(room, m_toRoom, m_dry);
    m_dry.resize(m_dry.size() + SampleCount(0.05)); // time for RemoveRumble to fade out
    RemoveRumble(m_dry);
    return std::move(m_dry);
}

void CheckEffects(Loader& loader, const Authored& data, const Echo& echo, const Room& room) {
    CheckRange(loader, data, "the echo's time", echo.time, 0.001f, 4);
    CheckRange(loader, data, "the echo's feedback", echo.feedback, 0, 0.9f);
    CheckRange(loader, data, "the room's time", room.time, 0.1f, 10);
}

}
