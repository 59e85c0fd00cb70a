/*
 * Builds and evaluates curves from keys that stay sorted by time. The constructor and ReplaceKey
 * insert through AddKey, which keeps this order, and Evaluate relies on it for its binary search.
 * Between two keys, a cubic polynomial meets both values and both slopes.
 */
#include "engine/maths/Curve.h"
#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace engine {

namespace {

float Between(const Curve::Key& from, const Curve::Key& to, float time) {
    if (std::isinf(from.outSlope) || std::isinf(to.inSlope)) return from.value;
    const float width = to.time - from.time;
    const float p = (time - from.time) / width;
    // Slopes are per unit of time, but p runs from 0 to 1, so they are scaled by the width. With
    // both slopes 0 and a rise of 10, p = 0.25 gives 1.5625.
    const float rise = to.value - from.value, leaving = from.outSlope * width, arriving = to.inSlope * width;
    return from.value + p * (leaving + p * (3 * rise - 2 * leaving - arriving + p * (leaving + arriving - 2 * rise)));
}

}

Curve::Curve(std::vector<Key> keys) {
    m_keys.reserve(keys.size());
    for (const Key& key : keys) AddKey(key);
}

Curve Curve::Constant(float fromTime, float toTime, float value) { return Ease(fromTime, value, toTime, value); }

Curve Curve::Line(float fromTime, float fromValue, float toTime, float toValue) {
    if (fromTime == toTime) return Curve({Key{fromTime, fromValue}});
    const float slope = (toValue - fromValue) / (toTime - fromTime);
    return Curve({{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}});
}

Curve Curve::Ease(float fromTime, float fromValue, float toTime, float toValue) {
    if (fromTime == toTime) return Curve({Key{fromTime, fromValue}});
    return Curve({{fromTime, fromValue}, {toTime, toValue}});
}

float Curve::Evaluate(float time) const {
    if (m_keys.empty()) return 0;
    // Finds the first key later than `time`. The key before it is therefore strictly earlier, and
    // the width in Between is never 0.
    const auto next = std::ranges::upper_bound(m_keys, time, {}, &Key::time);
    if (next == m_keys.begin()) return m_keys.front().value;
    if (next == m_keys.end()) return m_keys.back().value;
    return Between(next[-1], *next, time);
}

int Curve::AddKey(Key key) {
    // A key with the same time as others goes after them, so the last one added applies from that
    // time on.
    const auto added = m_keys.insert(std::ranges::upper_bound(m_keys, key.time, {}, &Key::time), key);
    return int(added - m_keys.begin());
}

int Curve::ReplaceKey(int index, Key key) {
    if (index < 0 || index >= KeyCount()) throw std::out_of_range("The curve has no such key");
    // With keys at 0, 1 and 2, moving key 0 to 1.5 returns index 1.
    m_keys.erase(m_keys.begin() + index);
    return AddKey(key);
}

}
