#pragma once
#include <vector>

namespace engine {

// A value over time, with cubic interpolation between keys. Before the first key and after the last key it is constant.
// Without keys it is 0.
class Curve {
public:
    // A point of the curve, with the slopes before and after it. If a slope between two keys is infinite, the value
    // stays constant and jumps at the second key.
    struct Key {
        float time = 0, value = 0, inSlope = 0, outSlope = 0;

        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    // The keys may come in any order.
    explicit Curve(std::vector<Key> keys);
    static Curve Constant(float fromTime, float toTime, float value);
    static Curve Line(float fromTime, float fromValue, float toTime, float toValue);
    // Makes a curve with slope 0 at both ends.
    static Curve Ease(float fromTime, float fromValue, float toTime, float toValue);

    float Evaluate(float time) const;

    // Returns the keys, sorted by time.
    const std::vector<Key>& Keys() const { return m_keys; }
    int KeyCount() const { return int(m_keys.size()); }
    float EndTime() const { return m_keys.empty() ? 0 : m_keys.back().time; }
    int AddKey(Key key);
    // Returns the key's new index, which can change because keys are sorted by time.
    int ReplaceKey(int index, Key key);

    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> m_keys;
};

}
