// The recipe `music:` makes a stereo piece of music. Instruments play patterns over the chords of its sections.
#include "content/sounds/Encoding.h"
#include "content/sounds/Mix.h"
#include <cmath>

namespace content {
namespace {

// The highest level of a sample. It is below 1, because the Vorbis encoder can make peaks higher.
constexpr float ceiling = 0.84f;

struct Player : Instrument {
    int perBeat = 4;     // steps per beat in the instrument's patterns
    float legato = 0.9f; // how much of its last step a note sounds; the rest of the step is silent
    DESCRIBE(Player, Instrument, perBeat, legato)
};

// The settings as written. MakeMusic checks their ranges, and Band reads the instruments, sections
// and order.
struct Music {
    float tempo = 120;    // beats per minute
    int beats = 4;        // per bar
    float swing = 0;      // how late every second step is, as a fraction of a step
    float loudness = -16; // root mean square, in dB below full scale
    // If false, the piece ends exactly with its last bar, so that another piece can follow without a gap.
    bool loop = true;
    Echo echo{.time = 0.75f}; // the echo's time is in beats
    Room room{.time = 1.6f};
    Unread instruments, sections, order;
    DESCRIBE(Music, void, tempo, beats, swing, loudness, loop, echo, room, instruments, sections, order)
};

// Each entry of `bars` holds the chords that share one bar in equal parts.
struct Section {
    std::vector<std::vector<Chord>> bars;
    int transpose = 0;
    std::map<std::string, Phrase> patterns; // by instrument; each pattern repeats until the section ends
};

// Reads the sections and instruments of a piece, and plays them.
class Band {
public:
    // The order of these loops matters. Patterns look up the players, and the order looks up the
    // sections, so each must be read before it is needed.
    Band(Job& job, const Music& music) : m_job(job), m_music(music), m_library(job) {
        for (const Authored& data : music.instruments.data.items) AddPlayer(data.name, data);
        for (const Authored& data : music.sections.data.items) AddSection(data);
        for (const Authored& name : music.order.data.items)
            if (const Section* section = FindSection(name)) m_order.push_back(section);
        // Without an order, the sections play once each as they are written.
        if (music.order.data.IsEmpty())
            for (const Authored& data : music.sections.data.items) m_order.push_back(&m_sections[data.name]);
    }

    // Lays the sections end to end, counted in beats, and mixes each pattern from its section's
    // first beat. The result is then brought to the length of the bars, because releases, echo and
    // room run on after the last one.
    Samples Play() {
        Mix mix;
        int beat = 0;
        for (const Section* section : m_order) {
            for (const auto& [name, pattern] : section->patterns)
                PlayPattern(mix, m_players[name], pattern, *section, beat);
            beat += section->bars.size() * m_music.beats;
        }
        // Converts the echo's time from beats to seconds: 0.75 beats at tempo 120 are 0.375
        // seconds. The room's time is in seconds already.
        const Echo echo{.time = float(Seconds(m_music.echo.time)), .feedback = m_music.echo.feedback};
        Samples samples = std::move(mix).Finish(echo, m_music.room);
        const std::size_t length = SampleCount(Seconds(beat));
        if (m_music.loop && beat > 0) FoldIntoLoop(samples, length);
        else CutOff(samples, length);
        return samples;
    }

private:
    double Seconds(double beats) const { return beats * 60 / m_music.tempo; }

    // PlayPattern divides by the steps of a bar, so perBeat must be at least 1. The lower limit of
    // legato keeps the length of a one-step note above zero, and a legato above 1 lets notes
    // overlap the next steps.
    void AddPlayer(const std::string& name, const Authored& data) {
        const Player& player = m_players[name] = m_library.Load<Player>(data);
        CheckRange(m_job, data, "perBeat", player.perBeat, 1, 24);
        CheckRange(m_job, data, "legato", player.legato, 0.05f, 64);
    }

    // Finds only sections that have been read already, so `like` can refer to an earlier section
    // but not to a later one. An unknown name is reported together with the known ones.
    const Section* FindSection(const Authored& name) {
        if (const auto found = m_sections.find(name.text); found != m_sections.end()) return &found->second;
        std::vector<std::string_view> known;
        for (const auto& [other, section] : m_sections) known.push_back(other);
        m_job.Unknown(name, "section above", name.text, known);
        return nullptr;
    }

    void AddSection(const Authored& data) {
        Section section;
        // The base is copied before any other item is read, wherever `like` stands. The section's
        // own items then replace the chords, the transposition or single patterns, and the other
        // patterns of the base remain.
        if (const Authored* like = data.Find("like"))
            if (const Section* base = FindSection(*like)) section = *base;
        for (const Authored& item : data.items) {
            if (item.name == "transpose") m_job.Load(section.transpose, item);
            else if (item.name == "chords") ReadChords(section, item);
            else if (item.name != "like") ReadPattern(section, item);
        }
        if (!data.Find("chords") && !data.Find("like"))
            m_job.Mistake(data, "a section needs `chords`, one for each bar");
        m_sections[data.name] = std::move(section);
    }

    void ReadChords(Section& section, const Authored& item) {
        auto bars = ParseChordRow(item.text);
        if (!bars) return m_job.Mistake(item, bars.error());
        section.bars = std::move(*bars);
    }

    void ReadPattern(Section& section, const Authored& item) {
        // An instrument that the piece does not list can still come from the library. It becomes a
        // player at its first use, and later patterns find it there.
        if (!m_players.contains(item.name)) {
            if (!m_library.Has(item.name))
                return m_job.Unknown(item, "instrument", item.name, KeysOf(m_music.instruments.data));
            AddPlayer(item.name, Authored::Text(item.name));
        }
        if (!item.IsText()) return m_job.Mistake(item, "a pattern is one text of notes");
        Result<Phrase> pattern = Phrase::Parse(item.text);
        if (!pattern) return m_job.Mistake(item, pattern.error());
        CheckBars(*pattern, m_players[item.name].perBeat * m_music.beats, item);
        section.patterns[item.name] = std::move(*pattern);
    }

    // Checks that each bar between bar lines has the full number of steps, and reports the first
    // that does not. A pattern without bar lines may have any length and so can run across the
    // bars.
    void CheckBars(const Phrase& pattern, int stepsPerBar, const Authored& item) {
        if (pattern.barLines.empty()) return;
        std::vector<int> ends = pattern.barLines;
        ends.push_back(pattern.steps);
        int start = 0, bar = 1;
        for (const int end : ends) {
            // `start` moves on to `end` while its old value is subtracted. Bar lines after 16 and
            // 32 steps give 16 and 16. An empty bar, from a bar line at either end or a doubled
            // one, is skipped and not counted.
            const int steps = end - std::exchange(start, end);
            if (steps == 0) continue;
            if (steps != stepsPerBar)
                return m_job.Mistake(item, fmt::format("bar {} has {} steps; it needs {}", bar, steps, stepsPerBar));
            ++bar;
        }
    }

    // Repeats the pattern until the section's last step. Notes are stored in the order of their
    // steps, so the first one at or after the end finishes the whole job. A pattern without steps
    // would repeat forever and is left out by the loop's condition.
    void PlayPattern(Mix& mix, const Player& player, const Phrase& pattern, const Section& section,
                     int firstBeat) const {
        const int stepsPerBar = player.perBeat * m_music.beats, end = section.bars.size() * stepsPerBar;
        // Only odd steps are late, counted from the start of the section: with a swing of 0.5,
        // step 3 sounds at 3.5.
        const auto swung = [this](int step) { return step + (step % 2 ? m_music.swing : 0.0); };
        for (int round = 0; pattern.steps > 0 && round < end; round += pattern.steps)
            for (const Phrase::Note& note : pattern.notes) {
                const int step = round + note.step;
                if (step >= end) return;
                // A bar's chords share its steps equally. With 16 steps and two chords, step 7
                // gives index 7 * 2 / 16 = 0 and step 8 gives 1. The chord is chosen where the
                // note starts and stays for its whole length.
                const std::vector<Chord>& bar = section.bars[step / stepsPerBar];
                // Legato shortens only the last step: 3 steps with a legato of 0.9 last 2.9 steps.
                // A note that would pass the section's end is cut there first.
                const double held = std::min(note.steps, end - step) - 1.0 + player.legato;
                mix.Play(player, note,
                         {.time = Seconds(firstBeat + swung(step) / player.perBeat),
                          .seconds = float(Seconds(held / player.perBeat)),
                          .chord = bar[step % stepsPerBar * bar.size() / stepsPerBar],
                          .transpose = section.transpose});
            }
    }

    Job& m_job;
    const Music& m_music;
    InstrumentLibrary m_library;
    // Mix tells instruments apart by their address, and `m_order` points to sections. The elements
    // of a std::map stay in place when others are added, which a vector would not ensure.
    std::map<std::string, Player> m_players;
    std::map<std::string, Section> m_sections;
    std::vector<const Section*> m_order;
};

// Collects the mistakes of the settings and of all sections before it stops, so that one run
// reports them together. Nothing is rendered until there are none, because playing relies on the
// checked ranges.
void MakeMusic(Job& job) {
    Music music;
    job.Load(music, job.Source());
    CheckRange(job, job.Source(), "tempo", music.tempo, 30, 400);
    CheckRange(job, job.Source(), "beats", music.beats, 1, 16);
    CheckRange(job, job.Source(), "swing", music.swing, 0, 0.75f);
    CheckRange(job, job.Source(), "loudness", music.loudness, -40, -8);
    CheckEffects(job, job.Source(), music.echo, music.room);
    if (!music.order.data.IsEmpty() && !music.order.data.IsList())
        job.Mistake(music.order.data, "the order is a list of sections");
    Band band(job, music);
    if (!job.Mistakes().empty()) return;

    Samples samples = band.Play();
    if (!IsAudible(samples))
        return job.Mistake(job.Source(), "nothing can be heard; music needs a section with a pattern");
    // A loudness of -16 is a level of 0.158, so a mix at 0.05 is amplified 3.2 times. Silence has
    // to be ruled out before, as its level of 0 would be the divisor. The limit comes last because
    // amplifying raises the peaks.
    Amplify(samples, std::pow(10.0f, music.loudness / 20) / RootMeanSquare(samples));
    Limit(samples, ceiling);

    Result<std::string> vorbis = ToVorbis(samples);
    if (!vorbis) return job.Mistake(job.Source(), vorbis.error());
    job.AddAsset(
        job.Name(), "SoundClip",
        Authored::Map({Field("m_channels", 2), Field("m_rate", sampleRate), Field("m_vorbis", std::move(*vorbis))}));
}

const Recipe pieces("music", &MakeMusic, Recipe::Slow{});

}
}
