#pragma once
#include "core/collections/EnumData.h"
#include "core/collections/ShuffledSequence.h"
#include "core/scene/ObjectUtils.h"
#include <bit>

// Small helpers for the game. Code inside the namespace Quovell must write ::Utils, because there is also a
// Quovell::Utils.
namespace Utils {

// Moves `current` smoothly towards the target for one frame, and returns the new value. If `current` is already equal
// to the target, sets the velocity to 0.
float SmoothDamp(float current, float target, float& velocity, float smoothing);
// Returns a weighted mean. The target has weight 1, and the current value has weight `factor`.
inline Vector3 Smooth(Vector3 current, Vector3 target, float factor) {
    return (target + current * factor) / (factor + 1);
}
// Rises from 0 to 1 while t goes from minT to maxT. With a higher smoothness, the result rises faster at first and more
// slowly at the end.
inline float SmoothlyApproach1(float t, float minT, float maxT, float smoothness) {
    return 1 - std::pow(1 - InverseLerp(minT, maxT, t), smoothness);
}

// Maps a value from one range to another. Both ranges may be descending. Returns `outFrom` if the input range has no
// length.
inline float MapValue_NoClamp(float value, float inFrom, float inTo, float outFrom, float outTo) {
    return LerpUnclamped(outFrom, outTo, inFrom == inTo ? 0 : (value - inFrom) / (inTo - inFrom));
}
inline float MapValue(float value, float inFrom, float inTo, float outFrom, float outTo) {
    return Clamp(MapValue_NoClamp(value, inFrom, inTo, outFrom, outTo), std::min(outFrom, outTo),
                 std::max(outFrom, outTo));
}
using Mapper = std::function<float(float)>;
Mapper MakeMap(float inFrom, float inTo, float outFrom, float outTo);
// Returns a function that maps the range from inStart to inCliff onto the range from outStart to outEnd. For all values
// above inCliff, the function returns outCliff.
Mapper MakeCliffMap(float inStart, float inCliff, float outStart, float outEnd, float outCliff);

// Returns a random value within `radius` of the centre. One draw gives an even distribution. Each further draw makes it
// more similar to a normal distribution.
float NormalDistribution(RandomGenerator& random, float centre, float radius, int draws);
inline int GetBitCount(std::uint32_t bits) { return std::popcount(bits); }
template <NamedEnumeration E> int GetEnumCount() { return EnumData<E>::Count(); }

// The result of CalculateClosestPoint: how far along the line the closest point lies, and its squared distance from the
// given point.
struct ClosestPoint {
    float lineDistance;
    float sqrError;
};
// `lineDirection` must have length 1.
ClosestPoint CalculateClosestPoint(Vector3 lineStart, Vector3 lineDirection, float lineLength, Vector3 point);

inline Quaternion GetQuaternionFromMatrix(const Matrix& matrix) { return LookRotation(matrix[2], matrix[1]); }
inline Matrix CopyMatrixWithNoScaling(const Matrix& matrix) {
    return MakeMatrix(matrix[3], GetQuaternionFromMatrix(matrix), Vector3(1));
}
bool Approximately(const Matrix& a, const Matrix& b);

// Calls a member function by its name, even if the object is inactive. Does nothing if the object's class doesn't list
// the function in DESCRIBE.
template <class... Arguments>
void InstantlyInvoke(Tracked& instance, std::string_view operation, const Arguments&... arguments) {
    FindMember(instance, operation).Call(std::array<Value, sizeof...(Arguments)>{Value(arguments)...});
}

// FindChildByName, FindTagInChildren and GetComponentInChildren search the source first, then everything below it,
// active or not.
inline Ref<Object> FindChildByName(const Object& source, std::string_view name) {
    return Quovell::ObjectUtils::FindInChildren(source, name);
}
using Quovell::ObjectUtils::FindTagInChildren;
using Quovell::ObjectUtils::GetComponentInChildren;
// GetComponentInParent searches everything above an object, but not the object itself.
using Quovell::ObjectUtils::GetComponentInParent;
// Searches the component's object first, then active objects below it, then the objects above it.
template <class T> Ref<T> FindBehaviourInTree(const Component& source) {
    const Ref<T> below = source.GetObject().FindBelow<T>();
    return below ? below : GetComponentInParent<T>(source.GetObject());
}

// Returns a view of the indices of all accepted elements. The list must exist as long as the view.
inline auto IndiciesWhere(const auto& list, auto accepts) {
    return std::views::iota(0, int(std::size(list))) |
           std::views::filter([&list, accepts](int index) { return accepts(list[index]); });
}
template <std::ranges::range Source> auto Shuffle(Source&& source, RandomGenerator& random) {
    std::vector<std::ranges::range_value_t<Source>> elements;
    std::ranges::copy(source, std::back_inserter(elements));
    return ShuffledSequence(std::move(elements), random);
}

}
