/*
 * Synthesizes one tone as stereo samples. The tone is played at twice the sample rate in blocks of
 * 8 samples: at each block's start the pitch, filter and decays are set for time, and then each
 * sample passes through oscillators, hiss, filter, level and distortion in this order. A half-band
 * filter then brings the result down to the normal rate. Start phases and noise come from one
 * generator that is seeded by the tone, so the order of its calls affects the sound.
 */
#include "content/sounds/Tone.h"
#include "engine/maths/Random.h"
#include "engine/maths/Scalar.h"
#include <algorithm>
#include <array>
#include <cmath>

namespace content {
namespace {

using Wave = Instrument::Wave;

// Tones are rendered at twice the sample rate. So the inaudible frequencies that modulation and distortion add can be
// filtered out.
constexpr float fineRate = 2 * sampleRate;
// The number of samples after which pitch, cutoff and decays are updated.
constexpr std::size_t block = 8;
// Just below half of the final sample rate. It caps the pitch and the filter's cutoff, and
// partials that reach it are silent.
constexpr float highestHertz = 20000;
// In seconds; after this time 1% of the glide's distance is left.
constexpr float glideTime = 0.15f;

// C libraries round the float versions of tan and tanh differently, so these functions calculate with double.
float Tangent(float angle) { return float(std::tan(double(angle))); }
Sample Saturated(Sample sample) { return Sample(glm::tanh(glm::dvec2(sample))); }

float Sine(float turns) { return std::sin(2 * pi * turns); }
float Wrapped(float turns) { return turns - std::floor(turns); }
// Key 69 is 440 Hz, and 12 keys more double it.
float Hertz(float key) { return 440 * std::exp2((key - 69) / 12); }
// Returns the remaining level, from 1 to 0, of something that loses 40 dB in `decay` seconds.
float Left(float time, float decay) { return decay > 0 ? std::exp(-4.605f * time / decay) : 1; }

float WobbleAt(const Instrument::Wobble& wobble, float time) {
    if (wobble.depth == 0) return 0;
    // The wobble grows in around the delay, not after it: with a delay of 0.4 seconds it starts at
    // 0.2 and is full at 0.6.
    const float grown = wobble.delay > 0 ? SmoothStep(0, 1, time / wobble.delay - 0.5f) : 1;
    return wobble.depth * grown * Sine(wobble.rate * time);
}

// PolyBLEP: rounds a wave's jump at phase 0, to avoid aliasing.
float RoundedJump(float phase, float step) {
    // The correction reaches one step to each side of the jump. For a saw, it moves both the 1
    // before the jump and the -1 after it to 0.
    if (phase < step) return -(1 - phase / step) * (1 - phase / step);
    return phase > 1 - step ? (1 + (phase - 1) / step) * (1 + (phase - 1) / step) : 0;
}

// PolyBLAMP: rounds a wave's corner at phase 0, to avoid aliasing.
float RoundedCorner(float phase, float step) {
    // `near` is 1 at the corner and falls to 0 one step away on either side.
    const float near = std::max(0.0f, 1 - std::min(phase, 1 - phase) / step);
    return near * near * near * step / 6;
}

// A state-variable filter that stays stable while its cutoff moves.
class Sieve {
public:
    // Changes only the coefficients and keeps the filter's state, so it can be called in the
    // middle of a tone. The clamp keeps the angle far below a quarter turn, where the tangent
    // would grow without limit. A resonance of 0 gives the flattest response, and at 1 nothing
    // damps the filter.
    void Tune(float hertz, float resonance) {
        m_gain = Tangent(pi * Clamp(hertz, 10, highestHertz) / fineRate);
        m_damping = std::sqrt(2.0f) * (1 - resonance);
        m_scale = 1 / (1 + m_gain * (m_gain + m_damping));
    }

    Sample Pass(Instrument::Pass pass, Sample in) {
        // Solves the filter's feedback within the sample instead of using the previous output. The
        // low, high and damped band outputs add up to the input.
        const Sample band = m_scale * (m_band + m_gain * (in - m_low)), low = m_low + m_gain * band;
        m_band = 2.0f * band - m_band;
        m_low = 2.0f * low - m_low;
        if (pass == Instrument::Pass::low) return low;
        return pass == Instrument::Pass::band ? m_damping * band : in - m_damping * band - low;
    }

private:
    float m_gain = 0, m_damping = 0, m_scale = 0;
    Sample m_band, m_low;
};

// Plays one tone from its start, sample by sample.
class Player {
public:
    Player(const Instrument& instrument, const Tone& tone)
        : m_instrument(instrument), m_tone(tone), m_chance(tone.seed), m_partials(instrument.partials.size()) {
        for (int i = 0; i < instrument.unison; ++i) {
            // Spreads the copies evenly from -1 to 1, so the outer ones are off by the full
            // `detune` in semitones. A single copy is kept apart, because it would divide by zero.
            const float side = instrument.unison > 1 ? 2.0f * i / (instrument.unison - 1) - 1 : 0;
            const float pan = 0.9f * (i % 2 ? -side : side);
            m_copies.push_back({.phase = i == 0 ? 0 : m_chance.NextFloat(0, 1),
                                .ratio = std::exp2(side * instrument.detune / 12),
                                .gain = glm::sqrt(Sample(1 - pan, 1 + pan) / float(instrument.unison))});
        }
        m_hissSieve.Tune(instrument.hiss.above, 0);
    }

    Samples Play() {
        // A tone without sustain fades by itself. After 1.5 decays it has lost 60 dB, and
        // rendering more would be wasted.
        const float heard = m_instrument.sustain == 0 && m_instrument.decay > 0
                                ? m_instrument.attack + 1.5f * m_instrument.decay
                                : infinity;
        const float seconds = std::min(m_tone.seconds + 1.5f * m_instrument.release, heard);
        // Rounds up to whole blocks and yields at least one, so the result is never empty. Mix
        // relies on this, as it takes empty samples for a tone not yet rendered.
        Samples fine((std::size_t(seconds * fineRate) / block + 1) * block);
        float level = 0;
        for (std::size_t start = 0; start < fine.size(); start += block) {
            Steer(start / fineRate);
            // The level moves in a straight line to its value at the block's end, which avoids
            // steps between blocks. It starts from 0, and the last block leads back to 0, so that
            // neither end clicks.
            const float rise =
                ((start + block < fine.size() ? LevelAt((start + block) / fineRate) : 0) - level) / block;
            for (std::size_t i = start; i < start + block; ++i) fine[i] = Next(level += rise);
        }
        return fine;
    }

private:
    struct Copy {
        float phase = 0, modulatorPhase = 0, ratio = 1;
        Sample gain;
    };
    struct Partial {
        float phase = 0, level = 0;
    };

    // All parts are in semitones and add up. Bend and glide start in full and die away, while the
    // slide grows evenly over the tone's length and then stays.
    float KeyAt(float time) const {
        const Instrument& in = m_instrument;
        const float arpeggio =
            in.arpeggio.empty() ? 0 : in.arpeggio[std::size_t(time / in.arpeggioStep) % in.arpeggio.size()];
        return m_tone.key + in.transpose + arpeggio + in.bend * Left(time, in.bendTime) +
               m_tone.glide * Left(time, glideTime) + in.slide * Clamp01(time / m_tone.seconds) +
               WobbleAt(in.vibrato, time);
    }

    float LevelAt(float time) const {
        const Instrument& in = m_instrument;
        // The envelope stops at the end of the tone, and the release fades from the level reached
        // there. A tone of 0.05 seconds with an attack of 0.1 is released from 0.5.
        const float held = std::min(time, m_tone.seconds);
        const float level = held < in.attack ? held / in.attack : Lerp(in.sustain, 1, Left(held - in.attack, in.decay));
        return level * Left(time - held, in.release) * (1 + WobbleAt(in.tremolo, time));
    }

    void Steer(float time) {
        const Instrument& in = m_instrument;
        const float hertz = std::min(Hertz(KeyAt(time)), highestHertz);
        // In turns per sample: 440 Hz gives 440 / 88200, about 0.005.
        m_step = hertz / fineRate;
        // The depth is in radians, and phases are in turns.
        m_fmTurns = in.fm.depth * Left(time, in.fm.decay) / (2 * pi);
        m_hissLevel = in.hiss.level * Left(time, in.hiss.decay);
        for (std::size_t i = 0; i < m_partials.size(); ++i) {
            const Instrument::Partial& partial = in.partials[i];
            m_partials[i].level = hertz * partial.ratio < highestHertz ? partial.level * Left(time, partial.decay) : 0;
        }
        if (in.filter.cutoff <= 0) return;
        // The cutoff moves from `from` to `cutoff` by equal ratios, fast at first. From 4000 to
        // 1000 Hz it is at about 1630 halfway. Without `from`, the power is 0 and the cutoff stays
        // as written.
        const float way = in.filter.from > 0 && time < in.filter.time ? 1 - time / in.filter.time : 0;
        m_sieve.Tune(in.filter.cutoff * std::pow(in.filter.from / in.filter.cutoff, way * std::sqrt(way)),
                     in.filter.resonance);
    }

    // Even noise between these limits has a root mean square of 0.98, close to 1.
    float Noise() { return m_chance.NextFloat(-1.7f, 1.7f); }

    float WaveAt(float phase, float step) {
        const float width = m_instrument.width;
        switch (m_instrument.wave) {
        case Wave::sine: return Sine(phase);
        case Wave::triangle:
            return 1 - 4 * std::abs(phase - 0.5f) +
                   8 * (RoundedCorner(phase, step) - RoundedCorner(Wrapped(phase + 0.5f), step));
        case Wave::saw: return 2 * phase - 1 - RoundedJump(phase, step);
        case Wave::square:
            // Subtracting the mean keeps a narrow pulse centred: with a width of 0.25 the levels
            // are 1.5 and -0.5, which average to 0.
            return (phase < width ? 1 : -1) - (2 * width - 1) + RoundedJump(phase, step) -
                   RoundedJump(Wrapped(phase - width), step);
        case Wave::noise: return Noise();
        }
        std::unreachable();
    }

    Sample Oscillate() {
        Sample sum;
        for (Copy& copy : m_copies) {
            const float step = m_step * copy.ratio;
            // The modulator shifts only where the wave is read. The copy's own phase advances
            // evenly, so its pitch holds.
            const float bent =
                m_fmTurns == 0 ? copy.phase : Wrapped(copy.phase + m_fmTurns * Sine(copy.modulatorPhase));
            sum += copy.gain * WaveAt(bent, step);
            copy.phase = Wrapped(copy.phase + step);
            copy.modulatorPhase = Wrapped(copy.modulatorPhase + step * m_instrument.fm.ratio);
        }
        for (std::size_t i = 0; i < m_partials.size(); ++i) {
            sum += m_partials[i].level * Sine(m_partials[i].phase);
            m_partials[i].phase = Wrapped(m_partials[i].phase + m_step * m_instrument.partials[i].ratio);
        }
        return sum;
    }

    Sample Next(float level) {
        const Instrument& in = m_instrument;
        Sample sample = Oscillate();
        if (in.hiss.level > 0) sample += m_hissLevel * m_hissSieve.Pass(Instrument::Pass::high, Sample(Noise()));
        if (in.filter.cutoff > 0) sample = m_sieve.Pass(in.filter.pass, sample);
        sample *= level;
        // The level is applied before the distortion, so a tone distorts less as it fades. The
        // division keeps 1 at 1, while quiet parts rise: with a drive of 2, 0.1 becomes about 0.2.
        return in.drive > 0 ? Saturated(sample * in.drive) / Saturated(Sample(in.drive)) : sample;
    }

    const Instrument& m_instrument;
    const Tone m_tone;
    RandomGenerator m_chance;
    std::vector<Copy> m_copies;
    std::vector<Partial> m_partials;
    Sieve m_sieve, m_hissSieve;
    float m_step = 0, m_fmTurns = 0, m_hissLevel = 0;
};

// Halves the sample rate with a half-band filter: a windowed sinc in which every second tap is zero.
Samples Halved(const Samples& fine) {
    constexpr int reach = 24;
    // Only odd distances are stored, so distance 1 is at index 0 and 23 at index 11.
    std::array<float, reach / 2> taps;
    for (int distance = 1; distance < reach; distance += 2) {
        const float angle = pi * distance / reach;
        // A Blackman window, which falls from 1 at the centre to 0 at `reach`.
        const float window = 0.42f + 0.5f * std::cos(angle) + 0.08f * std::cos(2 * angle);
        taps[distance / 2] = window * std::sin(pi * distance / 2) / (pi * distance);
    }
    // Samples outside the tone count as silence. Before the start, the unsigned index wraps to a
    // huge number and fails the same check.
    const auto at = [&fine](std::size_t index) { return index < fine.size() ? fine[index] : Sample(); };
    Samples halved(fine.size() / 2);
    for (std::size_t i = 0; i < halved.size(); ++i) {
        // The centre tap is half of the total, and the taps on both sides add about another half,
        // so the level is kept.
        halved[i] = 0.5f * fine[2 * i];
        for (int distance = 1; distance < reach; distance += 2)
            halved[i] += taps[distance / 2] * (at(2 * i - distance) + at(2 * i + distance));
    }
    return halved;
}

}

Samples Render(const Instrument& instrument, const Tone& tone) { return Halved(Player(instrument, tone).Play()); }

}
