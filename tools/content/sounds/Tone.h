#pragma once
#include "content/sounds/Instrument.h"
#include "content/sounds/Samples.h"

namespace content {

// One note that an instrument is to play.
struct Tone {
    float key = 69;
    float seconds = 0; // until it is released
    float glide = 0;   // how far off it begins, beside the instrument's own bend
    int seed = 0;      // of its noise

    auto operator<=>(const Tone&) const = default;
};

// With its release; before volume, pan, echo and room. The same tone always gives the same samples.
Samples Render(const Instrument& instrument, const Tone& tone);

}
