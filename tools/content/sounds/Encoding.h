#pragma once
#include "content/sounds/Samples.h"
#include "engine/base/Result.h"
#include <string>

// Encoders for the two formats of a SoundClip. Equal samples always give equal bytes.
namespace content {

// If there is one channel, only the left side is encoded.
std::string ToSixteenBits(const Samples& samples, int channels);
engine::Result<std::string> ToVorbis(const Samples& samples);

}
