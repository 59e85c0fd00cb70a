/*
 * Drives one OpenAL source in two ways: a short clip plays from a single finished buffer, while
 * music is decoded piece by piece into a queue of buffers. PlayMusic() fills the queue and starts
 * the source, and Feed() must then refill it before it runs dry. Both ways begin with Stop(),
 * which detaches the previous buffers.
 */
#include "engine/sound/MixerChannel.h"
#include <AL/al.h>

namespace engine {
namespace {

// The size of one of a channel's 8 buffers. Together they hold 1.5 s of stereo music, so that it doesn't stop during a
// long frame.
constexpr std::size_t samplesPerPiece = 16384;

int SampleFormat(int channels) { return channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16; }

}

MixerChannel::MixerChannel() {
    alGenSources(1, &m_source);
    alGenBuffers(m_pieces.size(), m_pieces.data());
    alSourcei(m_source, AL_SOURCE_RELATIVE, AL_TRUE);
}

// The source goes first, because OpenAL doesn't delete buffers that are still attached to a
// source.
MixerChannel::~MixerChannel() {
    alDeleteSources(1, &m_source);
    alDeleteBuffers(m_pieces.size(), m_pieces.data());
}

void MixerChannel::PlaySamples(const SoundClip& clip, unsigned buffer, const Tuning& tuning) {
    Stop();
    m_clip = &clip;
    alSourcei(m_source, AL_BUFFER, buffer);
    Retune(tuning);
    alSourcePlay(m_source);
}

void MixerChannel::PlayMusic(const SoundClip& clip, const Tuning& tuning) {
    Stop();
    Result<VorbisReader> music = VorbisReader::Open(clip.Vorbis());
    if (!music) return;
    m_clip = &clip;
    m_music = std::move(*music);
    // Retune() looks at m_music to decide on looping, so m_music must be set by now.
    Retune(tuning);
    Feed();
}

void MixerChannel::Retune(const Tuning& tuning) {
    m_tuning = tuning;
    alSourcef(m_source, AL_GAIN, tuning.volume);
    alSourcef(m_source, AL_PITCH, tuning.pitch);
    alSourcei(m_source, AL_LOOPING, tuning.loop && !m_music); // music is looped by QueuePiece()
}

void MixerChannel::SetPaused(bool paused) {
    m_paused = paused;
    if (paused) alSourcePause(m_source);
    else if (Ask(AL_SOURCE_STATE) == AL_PAUSED) alSourcePlay(m_source);
}

void MixerChannel::Stop() {
    // OpenAL detaches a buffer only from a source that is neither playing nor paused, so the
    // rewind comes first.
    alSourceRewind(m_source);
    alSourcei(m_source, AL_BUFFER, AL_NONE);
    m_clip = nullptr;
    m_music.reset();
    m_tuning = {};
    m_paused = false;
}

void MixerChannel::Feed() {
    if (!m_music || m_paused) return;
    // True before the music starts, at its end, and if a long frame has left the source without data.
    const bool silent = Ask(AL_SOURCE_STATE) != AL_PLAYING;
    decltype(m_pieces) heard;
    alSourceUnqueueBuffers(m_source, Ask(AL_BUFFERS_PROCESSED), heard.data());
    while (Ask(AL_BUFFERS_QUEUED) < std::ssize(m_pieces) && QueuePiece()) {
    }

    if (Ask(AL_BUFFERS_QUEUED) == 0) Stop();
    else if (silent) alSourcePlay(m_source);
}

bool MixerChannel::QueuePiece() {
    std::array<std::int16_t, samplesPerPiece> samples;
    std::size_t count = m_music->Read(samples);
    if (count == 0 && m_tuning.loop) {
        m_music->Rewind();
        count = m_music->Read(samples);
    }
    if (count == 0) return false;

    // Pieces leave the queue in the order they entered it, so the one queued longest ago is free
    // first.
    const ALuint piece = m_pieces[m_nextPiece++ % m_pieces.size()];
    const int queued = Ask(AL_BUFFERS_QUEUED);
    alBufferData(piece, SampleFormat(m_music->Channels()), samples.data(), count * sizeof samples[0], m_music->Rate());
    alSourceQueueBuffers(m_source, 1, &piece);
    // A refused piece doesn't raise the count. Returning false then keeps the loop in Feed() from
    // running forever.
    return Ask(AL_BUFFERS_QUEUED) > queued;
}

// Music counts as busy even if its source has run dry, because Feed() will start it again.
bool MixerChannel::Busy() const {
    const int state = Ask(AL_SOURCE_STATE);
    return m_music || state == AL_PLAYING || state == AL_PAUSED;
}

int MixerChannel::Ask(int property) const {
    ALint value = 0;
    alGetSourcei(m_source, property, &value);
    return value;
}

}
