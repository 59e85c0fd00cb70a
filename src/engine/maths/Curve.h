#pragma once
#include <vector>

namespace engine {

// A value over time: cubic between its keys, the end key's value outside them, 0 without keys.
class Curve {
public:
    // An infinite slope makes a step: the earlier key's value holds up to the later key.
    struct Key {
        float time = 0, value = 0, inSlope = 0, outSlope = 0;

        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    // The keys may come in any order.
    explicit Curve(std::vector<Key> keys);
    static Curve Constant(float fromTime, float toTime, float value);
    static Curve Line(float fromTime, float fromValue, float toTime, float toValue);
    // Flat at both ends.
    static Curve Ease(float fromTime, float fromValue, float toTime, float toValue);

    float Evaluate(float time) const;

    // In the order of their times.
    const std::vector<Key>& Keys() const { return m_keys; }
    int KeyCount() const { return int(m_keys.size()); }
    // Of the last key; 0 without keys.
    float EndTime() const { return m_keys.empty() ? 0 : m_keys.back().time; }
    // Both answer with the place that the key has afterwards.
    int AddKey(Key key);
    int ReplaceKey(int index, Key key);

    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> m_keys;
};

}
