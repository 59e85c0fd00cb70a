#pragma once
#include "engine/base/Result.h"
#include "engine/sound/SoundClip.h"
#include <cstdint>
#include <span>

namespace engine {

struct Tuning {
    float volume = 1, pitch = 1;
    bool loop = false;
};

// The sound device. Until Open() is called, the game is silent and no sound driver is loaded.
namespace Speakers {

// Returns the master volume, from 0 to 1. It starts at 1.
float Volume();
void SetVolume(float volume);

Result<> Open();
// Replaces the sound device by a virtual one. Capture() then returns the mixed sound, in stereo at 44,100 Hz.
Result<> OpenForCapture();
// Fills `samples` with the next part of the mixed sound. Samples beyond 1 mean that the mix is too loud.
void Capture(std::span<float> samples);

// Identifies a playing sound. Calls for a sound that has ended, or was replaced by a newer one, do nothing.
enum class Channel : std::uint32_t { None };
Channel Play(const SoundClip& clip, const Tuning& tuning);
void Retune(Channel channel, const Tuning& tuning);
void SetPaused(Channel channel, bool paused);
void Stop(Channel channel);
// Stops the clip and frees its buffer. Called before a clip is destroyed.
void Forget(const SoundClip& clip);

}

}
