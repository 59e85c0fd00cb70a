#pragma once
#include "engine/base/Asset.h"
#include "engine/base/Result.h"
#include <cstdint>
#include <span>
#include <string>

namespace engine {

// A sound or a piece of music, owned by its bundle. Short clips hold their samples. Music holds an Ogg Vorbis file,
// which is decoded while it plays.
class SoundClip final : public Asset {
public:
    // Samples of a stereo clip alternate: left, right, left, right.
    static SoundClip& FromSamples(std::string name, std::span<const std::int16_t> samples, int channels, int rate);

    float Length() const; // in seconds
    int Channels() const { return m_channels; }
    int Rate() const { return m_rate; }
    const std::string& Samples() const { return m_samples; } // 16-bit samples, little-endian
    const std::string& Vorbis() const { return m_vorbis; }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    Result<> Measure();

    int m_channels = 1, m_rate = 44100;
    std::string m_samples, m_vorbis; // only one of them is filled

    std::int64_t m_frames = 0;

    DESCRIBE(SoundClip, Asset, m_channels, m_rate, m_samples, m_vorbis)
};

}
