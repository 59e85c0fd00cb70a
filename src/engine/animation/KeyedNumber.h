#pragma once
#include "engine/animation/Easing.h"
#include "engine/base/Loader.h"
#include <vector>

namespace engine {

// One number over time, by keys. Before the first key and after the last it holds their values.
struct KeyedNumber {
    struct Key {
        float time = 0, value = 0;
        Easing easing = Easing::Smooth; // of the way to this key
        float slope = 0;
    };

    bool Empty() const { return keys.empty(); }
    float At(float time) const;

    void Add(const Key& key); // in any order
    // Once all keys are there. With a loop's length, the last key leads back to the first.
    void Finish(float loopLength = 0);
    void Multiply(float timeFactor, float valueFactor);

    std::vector<Key> keys;
    float delay = 0;  // shifts all keys; in a loop, what leaves at the end comes in at the start
    float period = 0; // of a loop
};

// Reads the name of an authored key, "0.3" or "0.3 OutBack", into a key without a value.
KeyedNumber::Key LoadKeyTime(const Authored& item, Easing byDefault, Loader& loader);

}
