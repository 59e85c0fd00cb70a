#pragma once
#include "engine/sound/Speakers.h"
#include "engine/sound/VorbisReader.h"
#include <array>
#include <optional>

namespace engine {

// Plays one sound on the sound device. The mixer in Speakers.cpp owns a fixed number of channels.
class MixerChannel {
public:
    MixerChannel();
    MixerChannel(const MixerChannel&) = delete;
    ~MixerChannel();

    void PlaySamples(const SoundClip& clip, unsigned buffer, const Tuning& tuning);
    void PlayMusic(const SoundClip& clip, const Tuning& tuning);
    void Retune(const Tuning& tuning);
    void SetPaused(bool paused);
    void Stop();
    // Called in every frame: decodes more music to replace what has been played.
    void Feed();

    bool Busy() const;
    bool Lasting() const { return m_tuning.loop || m_music; }
    bool Paused() const { return m_paused; }
    const SoundClip* Clip() const { return m_clip; } // null after Stop()
    const Tuning& LastTuning() const { return m_tuning; }

private:
    int Ask(int property) const;
    bool QueuePiece();

    unsigned m_source = 0;
    const SoundClip* m_clip = nullptr; // cleared by Stop() before the clip is destroyed
    Tuning m_tuning;
    bool m_paused = false;

    std::optional<VorbisReader> m_music;
    std::array<unsigned, 8> m_pieces{}; // OpenAL buffers, refilled in turn
    std::size_t m_nextPiece = 0;
};

}
