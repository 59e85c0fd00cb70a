#pragma once
#include "content/sounds/Samples.h"
#include "engine/base/Result.h"
#include <string>

// The two forms in which a SoundClip holds its sound. Equal samples give equal bytes.
namespace content {

// Of one channel only the left side is taken.
std::string ToSixteenBits(const Samples& samples, int channels);
engine::Result<std::string> ToVorbis(const Samples& samples);

}
