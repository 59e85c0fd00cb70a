/*
 * Reads pitches and instruments from authored data and reports values that can't be used. An
 * instrument is built in layers: the library entry at the root of its `like` chain is loaded
 * first, and each later layer overwrites only the fields that it names. The ranges are checked
 * after that, on the merged result.
 */
#include "content/sounds/Instrument.h"
#include "content/sounds/NoteText.h"
#include "engine/text/Numbers.h"
#include <cmath>

namespace content {
namespace {
constexpr std::string_view libraryPath = "sounds/_instruments.yaml";
}

void LoadAuthored(Pitch& pitch, const Authored& data, Loader& loader) {
    const float hertz = ParseNumber<float>(data.text).value_or(0);
    // The note is tried first, then the frequency. Text that is neither leaves `hertz` at 0, which
    // is out of range and so reported. 880 Hz gives 69 + 12 * 1 = 81, one octave above 440 Hz.
    if (const std::optional<int> key = ParseKey(data.text)) pitch.key = *key;
    else if (hertz >= 1 && hertz <= 20000) pitch.key = 69 + 12 * std::log2(hertz / 440);
    else loader.Mistake(data, "a pitch is a note such as F#5, or from 1 to 20000 Hz");
}

InstrumentLibrary::InstrumentLibrary(Job& job) : m_job(job) {
    // The library file is optional. Without it the map stays empty, and every name that is looked
    // up is unknown.
    if (job.HasFile(libraryPath)) m_instruments = job.ReadYaml(libraryPath).value_or(Authored());
}

void InstrumentLibrary::LoadNamed(Instrument& instrument, const Authored& name, std::size_t depth) {
    const Authored* fields = m_instruments.Find(name.text);
    if (!fields) return m_job.Unknown(name, "instrument", name.text, KeysOf(m_instruments));
    // Stops endless recursion. With 3 instruments, a chain without repeats reaches depth 2 at
    // most, so depth 4 proves that there is a cycle.
    if (depth > m_instruments.items.size()) return m_job.Mistake(name, "an instrument cannot build on itself");
    // The base must be loaded before this entry's own fields, or it would overwrite them.
    if (const Authored* like = fields->Find("like")) LoadNamed(instrument, *like, depth + 1);
    m_job.Load(instrument, *fields);
}

void InstrumentLibrary::Check(const Instrument& instrument, const Authored& data) {
    const struct {
        std::string_view key;
        float value, least, most;
    } ranges[] = {
        {"width", instrument.width, 0.02f, 0.98f},
        {"unison", float(instrument.unison), 1, 9},
        {"arpeggioStep", instrument.arpeggioStep, 0.001f, 10},
        {"attack", instrument.attack, 0, 30},
        {"decay", instrument.decay, 0, 30},
        {"sustain", instrument.sustain, 0, 1},
        {"release", instrument.release, 0.001f, 30},
        {"resonance", instrument.filter.resonance, 0, 0.98f},
        {"pan", instrument.pan, -1, 1},
        {"spread", instrument.spread, -2, 2},
    };
    for (const auto& [key, value, least, most] : ranges) CheckRange(m_job, data, key, value, least, most);
}

void CheckRange(Loader& loader, const Authored& data, std::string_view key, float value, float least, float most) {
    // Written as a test for the good case, so that NaN, which fails every comparison, is reported
    // too.
    if (value >= least && value <= most) return;
    // The value may come from a base instrument or a default, and then `data` lacks the key. The
    // mistake is attached to the whole entry instead.
    const Authored* item = data.Find(key);
    loader.Mistake(item ? *item : data, fmt::format("{} is {}; it must be from {} to {}", key, value, least, most));
}

// The result holds views into the names, so the map must outlive it and stay unchanged.
std::vector<std::string_view> KeysOf(const Authored& map) {
    std::vector<std::string_view> keys;
    for (const Authored& item : map.items) keys.push_back(item.name);
    return keys;
}

}
