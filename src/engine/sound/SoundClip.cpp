/*
 * Holds the audio data of a clip and works out its length on creation. Measure() also compares the
 * declared format with the data. A clip that fails keeps a length of 0, which Voice::Start()
 * refuses to play.
 */
#include "engine/sound/SoundClip.h"
#include "engine/base/Log.h"
#include "engine/sound/Speakers.h"
#include "engine/sound/VorbisReader.h"

namespace engine {

REGISTER_TYPE(SoundClip);
DOWNLOADABLE(SoundClip);

SoundClip& SoundClip::FromSamples(std::string name, std::span<const std::int16_t> samples, int channels, int rate) {
    auto& clip = static_cast<SoundClip&>(MakeUnfinished(s_type, std::move(name)));
    clip.m_samples.assign(reinterpret_cast<const char*>(samples.data()), samples.size_bytes());
    clip.m_channels = channels;
    clip.m_rate = rate;
    clip.Finish();
    return clip;
}

// Measure() sets m_frames only after checking the rate, so this never divides by 0. 66,150 frames
// at 44,100 Hz last 1.5 s.
float SoundClip::Length() const { return m_frames > 0 ? double(m_frames) / m_rate : 0; }

// Calculates the clip's length. If the clip can't be played, logs an error and leaves the length at 0.
void SoundClip::OnCreate() {
    if (const Result<> measured = Measure(); !measured) LogError("{} cannot be played: {}", ToText(), measured.error());
}

Result<> SoundClip::Measure() {
    if (m_channels < 1 || m_channels > 2 || m_rate < 1) return Failure("it is neither mono nor stereo, or has no rate");
    if (m_vorbis.empty()) {
        // A stereo frame takes 4 bytes: 400 bytes hold 100 frames, and 402 are an error.
        if (m_samples.size() % (m_channels * sizeof(std::int16_t)) != 0) return Failure("its samples are cut off");
        m_frames = m_samples.size() / (m_channels * sizeof(std::int16_t));
        return {};
    }
    const Result<VorbisReader> reader = VorbisReader::Open(m_vorbis);
    if (!reader) return Failure(reader.error());
    if (reader->Channels() != m_channels || reader->Rate() != m_rate) return Failure("its file has another format");
    m_frames = reader->Frames();
    return {};
}

// The mixer keeps raw pointers to clips, so it must drop this one before the memory goes.
void SoundClip::OnDestroy() { Speakers::Forget(*this); }

}
