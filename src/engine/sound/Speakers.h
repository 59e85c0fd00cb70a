#pragma once
#include "engine/base/Result.h"
#include "engine/sound/SoundClip.h"
#include <cstdint>
#include <span>

namespace engine {

// How a clip is played.
struct Tuning {
    float volume = 1, pitch = 1;
    bool loop = false;
};

// The one listener, and the sound device behind it. Until it is opened nothing is heard and no driver is touched.
namespace Speakers {

// The master volume, 1 at the start.
float Volume();
void SetVolume(float volume);

Result<> Open();
// In place of a device: the mix is handed to whoever asks for it, in stereo at 44,100 Hz. Nothing limits it, so what is
// beyond 1 would be too loud for a device.
Result<> OpenForCapture();
void Capture(std::span<float> samples);

// For voices. A channel that has ended, or was taken for a newer sound, ignores all.
enum class Channel : std::uint32_t { None };
Channel Play(const SoundClip& clip, const Tuning& tuning, float from = 0); // seconds into the clip
void Retune(Channel channel, const Tuning& tuning);
void SetPaused(Channel channel, bool paused);
void Stop(Channel channel);
// For a clip that is about to go.
void Forget(const SoundClip& clip);

}

}
