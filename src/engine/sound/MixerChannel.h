#pragma once
#include "engine/sound/Speakers.h"
#include "engine/sound/VorbisReader.h"
#include <array>
#include <optional>

namespace engine {

// One of the sounds that the device mixes. The speakers own a fixed number, which live inside their context.
class MixerChannel {
public:
    MixerChannel();
    MixerChannel(const MixerChannel&) = delete;
    ~MixerChannel();

    void PlaySamples(const SoundClip& clip, unsigned buffer, const Tuning& tuning, float from);
    void PlayMusic(const SoundClip& clip, const Tuning& tuning, float from);
    void Retune(const Tuning& tuning);
    void SetPaused(bool paused);
    void Stop();
    // Decodes as much music as has been heard since the last call.
    void Feed();

    bool Busy() const;
    bool Lasting() const { return m_loop || m_music; } // such a sound is the last to give way to a new one
    bool Plays(const SoundClip& clip) const { return m_clip == &clip; }

private:
    int Ask(int property) const;
    bool QueuePiece();

    unsigned m_source = 0;
    const SoundClip* m_clip = nullptr; // only compared: it is stopped before the clip goes
    bool m_loop = false, m_paused = false;

    std::optional<VorbisReader> m_music;
    std::array<unsigned, 8> m_pieces{}; // a ring of buffers
    std::size_t m_nextPiece = 0;
};

}
