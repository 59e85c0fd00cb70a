#pragma once
#include "engine/animation/Easing.h"
#include "engine/base/Loader.h"
#include <vector>

namespace engine {

// A number that changes over time, given by keys. Unless it loops, it is constant before the first key and after the
// last key.
struct KeyedNumber {
    struct Key {
        float time = 0, value = 0;
        Easing easing = Easing::Smooth; // how the value changes between the previous key and this key
        float slope = 0;
    };

    bool Empty() const { return keys.empty(); }
    float At(float time) const;

    void Add(const Key& key); // keys may come in any order
    // Calculates the slopes of the curve. Must be called after the last Add. If `loopLength` is not 0, the curve
    // repeats after this time.
    void Finish(float loopLength = 0);
    void Multiply(float timeFactor, float valueFactor);

    std::vector<Key> keys;
    float delay = 0;  // shifts all keys to a later time; in a loop, keys shifted past the end wrap to the start
    float period = 0; // time after which the animated value repeats; 0 if it never repeats
};

// Reads the time and the easing of a key from the item's name, such as "0.3" or "0.3 OutBack". Doesn't set the key's
// value.
KeyedNumber::Key LoadKeyTime(const Authored& item, Easing byDefault, Loader& loader);

}
