#include "content/sounds/Effects.h"
#include "engine/maths/Scalar.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <ebur128.h>
#include <ranges>

namespace content {
using namespace engine;

namespace {

constexpr float silence = 0.002f; // relative to the peak

float Size(Sample sample) { return std::max(std::abs(sample.x), std::abs(sample.y)); }

// A low-pass filter of the first order.
struct Smoother {
    explicit Smoother(float hertz) : share(1 - std::exp(-2 * pi * hertz / sampleRate)) {}
    // The tiny offset avoids denormal numbers, which are slow to calculate with.
    float operator()(float in) { return value += share * (in - value) + 1e-20f; }

    float share, value = 0;
};

class DelayLine {
public:
    explicit DelayLine(std::size_t length) : m_samples(std::max<std::size_t>(length, 1)) {}

    float Oldest() const { return m_samples[m_at]; }
    void Push(float sample) {
        m_samples[m_at] = sample;
        if (++m_at == m_samples.size()) m_at = 0;
    }
    // Works as an all-pass filter: spreads a sound in time without changing its spectrum.
    float Diffuse(float in) {
        const float oldest = Oldest(), fed = in + 0.65f * oldest;
        Push(fed);
        return oldest - 0.65f * fed;
    }

private:
    std::vector<float> m_samples;
    std::size_t m_at = 0;
};

// Mixes each value into all others and keeps the total energy (fast Hadamard transform).
void Scatter(std::array<float, 8>& values) {
    for (std::size_t half = 1; half < values.size(); half *= 2)
        for (std::size_t i = 0; i < values.size(); ++i)
            if (!(i & half))
                values[i + half] = std::exchange(values[i], values[i] + values[i + half]) - values[i + half];
    for (float& value : values) value /= std::sqrt(8.0f);
}

}

float Echo::Tail() const { return time * (1 + std::log(silence) / std::log(std::max(feedback, silence))); }

void Echo::Add(const Samples& in, Samples& out) const {
    DelayLine left(SampleCount(time)), right(SampleCount(time));
    Smoother dullLeft(5000), dullRight(5000), bass(200);
    for (std::size_t i = 0; i < in.size(); ++i) {
        const Sample heard(left.Oldest(), right.Oldest());
        const float middle = (in[i].x + in[i].y) / 2;
        left.Push(dullLeft(middle - bass(middle) + feedback * heard.y));
        right.Push(dullRight(feedback * heard.x));
        out[i] += heard + 0.4f * Sample(heard.y, heard.x);
    }
}

// Eight delay lines that feed each other. Their lengths have no common factor, so that no single tone rings longer than
// the others.
void Room::Add(const Samples& in, Samples& out) const {
    struct Wall {
        DelayLine line;
        float gain;
        Smoother dull{7000};
    };
    std::vector<Wall> walls;
    for (const int length : {1087, 1283, 1493, 1721, 1949, 2203, 2467, 2767})
        walls.push_back({DelayLine(length), std::pow(0.001f, length / (time * sampleRate))});
    std::array diffusers{DelayLine(149), DelayLine(211), DelayLine(373), DelayLine(557)};
    Smoother bass(250);

    for (std::size_t i = 0; i < in.size(); ++i) {
        float entering = (in[i].x + in[i].y) / 2;
        entering -= bass(entering);
        for (DelayLine& diffuser : diffusers) entering = diffuser.Diffuse(entering);

        std::array<float, 8> heard;
        for (std::size_t w = 0; w < heard.size(); ++w) heard[w] = walls[w].gain * walls[w].dull(walls[w].line.Oldest());
        out[i] += 0.4f * Sample(heard[0] - heard[3] + heard[4] - heard[7], heard[1] - heard[2] + heard[5] - heard[6]);
        Scatter(heard);
        for (std::size_t w = 0; w < heard.size(); ++w) walls[w].line.Push(heard[w] + entering);
    }
}

void RemoveRumble(Samples& samples) {
    Smoother left(20), right(20);
    for (Sample& sample : samples) sample -= Sample(left(sample.x), right(sample.y));
}

void FoldIntoLoop(Samples& samples, std::size_t length) {
    for (std::size_t i = length; i < samples.size(); ++i) samples[i % length] += samples[i];
    samples.resize(length);
}

void CutOff(Samples& samples, std::size_t length) {
    samples.resize(length);
    const std::size_t fade = std::min(SampleCount(0.01), samples.size() / 4);
    for (std::size_t i = 0; i < fade; ++i) samples[samples.size() - 1 - i] *= float(i) / fade;
}

void TrimEnd(Samples& samples) {
    const float floor = silence * Peak(samples);
    std::size_t length = samples.size();
    while (length > 0 && Size(samples[length - 1]) <= floor) --length;
    CutOff(samples, length);
}

float Peak(const Samples& samples) {
    float peak = 0;
    for (const Sample& sample : samples) peak = std::max(peak, Size(sample));
    return peak;
}

float RootMeanSquare(const Samples& samples) {
    double sum = 0;
    for (const Sample& sample : samples) sum += glm::dot(sample, sample) / 2;
    return std::sqrt(sum / std::max<std::size_t>(samples.size(), 1));
}

// Measures moments of 200 ms, because the ear does so too: a click needs a higher peak than a tone to be equally loud.
float Loudness(const Samples& samples) {
    constexpr int moment = 200, steps = 20; // length of a moment in milliseconds; steps per moment
    ebur128_state* meter = ebur128_init(2, sampleRate, EBUR128_MODE_M);
    Samples padded = samples;
    padded.resize(samples.size() + SampleCount(moment / 1000.0));
    double loudest = -infinity;
    constexpr std::size_t step = sampleRate * moment / 1000 / steps;
    for (std::size_t at = 0; at + step <= padded.size(); at += step) {
        double loudness;
        ebur128_add_frames_float(meter, &padded[at].x, step);
        ebur128_loudness_window(meter, moment, &loudness);
        loudest = std::max(loudest, loudness);
    }
    ebur128_destroy(&meter);
    return float(loudest);
}

bool IsAudible(const Samples& samples) { return std::isnormal(RootMeanSquare(samples)) && Peak(samples) > 1e-6f; }

void Amplify(Samples& samples, float gain) {
    for (Sample& sample : samples) sample *= gain;
}

void Limit(Samples& samples, float ceiling) {
    std::vector<float> cuts;
    for (const Sample& sample : samples) cuts.push_back(1 - ceiling / std::max(Size(sample), ceiling));

    // Lets each volume reduction fade out over the following samples. The second round lets a reduction at the end of a
    // loop fade out at the loop's start.
    const auto spread = [](auto&& range, float seconds) {
        const float keep = std::exp(-1 / (seconds * sampleRate));
        float carried = 0;
        for (int round = 0; round < 2; ++round)
            for (float& cut : range) cut = carried = std::max(cut, carried > 1e-6f ? carried * keep : 0);
    };
    spread(cuts, 0.06f);
    spread(std::views::reverse(cuts), 0.002f);
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] *= 1 - cuts[i];
}

}
