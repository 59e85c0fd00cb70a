#pragma once
#include "engine/maths/Vector.h"
#include <vector>

namespace content {

inline constexpr int sampleRate = 44100;

// Left and right, each from -1 to 1.
using Sample = engine::Vector2;
using Samples = std::vector<Sample>;

inline std::size_t SampleCount(double seconds) { return std::size_t(seconds * sampleRate + 0.5); }

}
