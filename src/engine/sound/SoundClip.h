#pragma once
#include "engine/base/Asset.h"
#include "engine/base/Result.h"
#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace engine {

// A sound or a piece of music. Its bundle owns it. Short clips hold their samples; music holds an Ogg Vorbis file,
// which is decoded while it plays.
class SoundClip final : public Asset {
public:
    // Samples of the channels take turns.
    static SoundClip& FromSamples(std::string name, std::span<const std::int16_t> samples, int channels, int rate);

    float Length() const; // in seconds
    int Channels() const { return m_channels; }
    int Rate() const { return m_rate; }
    const std::string& Samples() const { return m_samples; } // 16 bits each, the low byte first
    const std::string& Vorbis() const { return m_vorbis; }
    // The second at which it begins, if every playing takes the next of its openings.
    float Opening(int turn) const { return m_openings.empty() ? 0 : m_openings[turn % m_openings.size()]; }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    Result<> Measure();

    int m_channels = 1, m_rate = 44100;
    std::string m_samples, m_vorbis; // one of the two
    std::vector<float> m_openings;

    std::int64_t m_frames = 0;

    DESCRIBE(SoundClip, Asset, m_channels, m_rate, m_samples, m_vorbis, m_openings)
};

}
