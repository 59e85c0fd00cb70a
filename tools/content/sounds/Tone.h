#pragma once
#include "content/sounds/Instrument.h"
#include "content/sounds/Samples.h"

namespace content {

struct Tone {
    float key = 69;
    float seconds = 0; // until the note is released
    float glide = 0;   // in semitones: how far the pitch is off at the start of the note
    int seed = 0;      // for noise and other random values

    auto operator<=>(const Tone&) const = default;
};

// Renders a tone with its release, but without volume, pan, echo and room. The same tone always gives the same samples.
Samples Render(const Instrument& instrument, const Tone& tone);

}
