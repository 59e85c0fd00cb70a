#include "core/maths/Utils.h"

namespace Utils {

float SmoothDamp(float current, float target, float& velocity, float smoothing) {
    if (current != target) return engine::SmoothDamp(current, target, velocity, smoothing, Clock::FrameTime());
    velocity = 0;
    return target;
}

Mapper MakeMap(float inFrom, float inTo, float outFrom, float outTo) {
    return [=](float value) { return MapValue(value, inFrom, inTo, outFrom, outTo); };
}

Mapper MakeCliffMap(float inStart, float inCliff, float outStart, float outEnd, float outCliff) {
    return
        [=](float value) { return value > inCliff ? outCliff : MapValue(value, inStart, inCliff, outStart, outEnd); };
}

float NormalDistribution(RandomGenerator& random, float centre, float radius, int draws) {
    double sum = 0;
    for (int i = 0; i < draws; ++i) sum += random.NextDouble();
    return (float(sum / draws) * 2 - 1) * radius + centre;
}

ClosestPoint CalculateClosestPoint(Vector3 lineStart, Vector3 lineDirection, float lineLength, Vector3 point) {
    const Vector3 offset = point - lineStart;
    if (lineLength == 0) return {0, SquaredLength(offset)};
    const float along = Clamp01(Dot(lineDirection * lineLength, offset) / (lineLength * lineLength)) * lineLength;
    return {along, SquaredLength(point - (lineStart + lineDirection * along))};
}

bool Approximately(const Matrix& a, const Matrix& b) {
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row)
            if (!AboutEqual(a[column][row], b[column][row])) return false;
    return true;
}

}
