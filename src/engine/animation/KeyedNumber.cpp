/*
 * Stores a number as keys over time and evaluates the curve between them. LoadKeyTime reads a
 * key's time and easing, Add sorts the key in, and Finish then sets the period and the slopes that
 * At needs for Smooth keys. At requires at least one key.
 */
#include "engine/animation/KeyedNumber.h"
#include "engine/maths/Scalar.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include <algorithm>
#include <fmt/format.h>

namespace engine {
namespace {

using Key = KeyedNumber::Key;

float SlopeBetween(const Key& from, const Key& to) {
    // Two keys at the same time count as flat, which avoids a division by zero.
    return to.time > from.time ? (to.value - from.value) / (to.time - from.time) : 0;
}

// Returns the curve's slope at a key: the harmonic mean of the slopes before and after it, or 0 at a peak. So the curve
// never overshoots a key.
float SlopeThrough(float before, float after) { return before * after > 0 ? 2 * before * after / (before + after) : 0; }

float Between(const Key& from, const Key& to, float time) {
    const float span = to.time - from.time, t = (time - from.time) / span, rise = to.value - from.value;
    if (to.easing != Easing::Smooth) return from.value + rise * Eased(to.easing, t);
    // Slopes are per second, but t runs from 0 to 1, so they are scaled by the span. The cubic
    // below gives from.value at t = 0 and to.value at t = 1.
    const float start = from.slope * span, end = to.slope * span;
    return from.value + t * (start + t * (3 * rise - 2 * start - end + t * (start + end - 2 * rise)));
}

}

float KeyedNumber::At(float time) const {
    time -= delay;
    // If the curve is periodic, move `time` into the period that the keys cover.
    if (period > 0 && (time < keys.front().time || time > keys.back().time))
        time = keys.front().time + Repeat(time - keys.front().time, period);
    // Finds the first key that is strictly later, so the span passed to Between is never 0.
    // Outside the keys, the value of the nearest key holds.
    const auto next = std::ranges::find_if(keys, [time](const Key& key) { return key.time > time; });
    if (next == keys.begin()) return next->value;
    return next == keys.end() ? keys.back().value : Between(next[-1], *next, time);
}

// A key with the time of an older one goes behind it, so the value jumps there to the newer key.
void KeyedNumber::Add(const Key& key) { keys.insert(std::ranges::upper_bound(keys, key.time, {}, &Key::time), key); }

void KeyedNumber::Finish(float loopLength) {
    if (keys.size() < 2) return;
    period = loopLength;
    // A copy, because push_back may move the keys in memory.
    const Key first = keys.front();
    // Closes the loop: keys at 0 and 0.8 with a loop length of 1 get a third key at 1 with the
    // first key's value. With a length of 0, nothing is added.
    if (keys.back().time < first.time + period - 0.0001f)
        keys.push_back({first.time + period, first.value, first.easing});

    const std::size_t last = keys.size() - 1;
    for (std::size_t i = 1; i < last; ++i)
        keys[i].slope = SlopeThrough(SlopeBetween(keys[i - 1], keys[i]), SlopeBetween(keys[i], keys[i + 1]));
    const float atSeam = SlopeThrough(SlopeBetween(keys[last - 1], keys[last]), SlopeBetween(keys[0], keys[1]));
    // In a loop, the first and last key are the same moment, so they share a slope and the curve
    // has no kink there.
    keys.front().slope = keys.back().slope = period > 0 ? atSeam : 0;
}

// A negative timeFactor would reverse the order of the keys, which At and Add rely on.
void KeyedNumber::Multiply(float timeFactor, float valueFactor) {
    delay *= timeFactor;
    for (Key& key : keys) {
        key.time *= timeFactor;
        key.value *= valueFactor;
    }
}

Key LoadKeyTime(const Authored& item, Easing byDefault, Loader& loader) {
    const std::vector<std::string> words = Split(item.name, ' ', EmptyParts::Drop);
    const std::optional<float> time = words.empty() ? std::nullopt : ParseNumber<float>(words[0]);
    Key key{.easing = byDefault};
    if (!time || !std::isfinite(*time) || *time < 0 || words.size() > 2) {
        loader.Mistake(item, fmt::format(R"("{}" is no time such as "0.3" or "0.3 OutBack")", item.name));
        return key;
    }
    key.time = *time;
    // Passes the second word on as authored data with the item's position, so that the loader
    // reads it like any other easing.
    if (words.size() == 2) loader.Load(key.easing, Authored{.text = words[1], .where = item.where});
    return key;
}

}
