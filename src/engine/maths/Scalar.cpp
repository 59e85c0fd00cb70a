/*
 * Compares, steps and wraps single floats; PingPong and DeltaAngle build on Repeat.
 */
#include "engine/maths/Scalar.h"
#include <algorithm>

namespace engine {

bool AboutEqual(float a, float b) {
    // The second limit lets values next to 0 match.
    return std::abs(b - a) < std::max(0.000001f * std::max(std::abs(a), std::abs(b)), 8 * smallestFloat);
}

float MoveTowards(float current, float target, float maxStep) {
    return std::abs(target - current) <= maxStep ? target : current + Sign(target - current) * maxStep;
}

float Repeat(float value, float length) {
    // Rounding can leave the range slightly, hence the clamp.
    return length == 0 ? 0 : Clamp(value - std::floor(value / length) * length, 0, length);
}

float PingPong(float value, float length) { return length - std::abs(Repeat(value, 2 * length) - length); }

float DeltaAngle(float from, float to) {
    // From 350 to 10, -340 wraps to 20.
    const float turn = Repeat(to - from, 360);
    return turn > 180 ? turn - 360 : turn;
}

}
