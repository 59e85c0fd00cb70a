#pragma once
#include "core/collections/EnumData.h"
#include "core/collections/ShuffledSequence.h"
#include "core/scene/ObjectUtils.h"
#include <bit>

// The game's own small helpers. Inside the namespace Quovell, write ::Utils.
namespace Utils {

// Over this frame's time. At the target, the velocity becomes 0.
float SmoothDamp(float current, float target, float& velocity, float smoothing);
// A mean in which the target weighs 1 and the current value `factor`.
inline Vector3 Smooth(Vector3 current, Vector3 target, float factor) {
    return (target + current * factor) / (factor + 1);
}
// From 0 to 1 as t goes from min to max; the higher the smoothness, the softer it arrives.
inline float SmoothlyApproach1(float t, float minT, float maxT, float smoothness) {
    return 1 - std::pow(1 - InverseLerp(minT, maxT, t), smoothness);
}

// From one range into another; either may run backwards. An input range without a length gives `outFrom`.
inline float MapValue_NoClamp(float value, float inFrom, float inTo, float outFrom, float outTo) {
    return LerpUnclamped(outFrom, outTo, inFrom == inTo ? 0 : (value - inFrom) / (inTo - inFrom));
}
inline float MapValue(float value, float inFrom, float inTo, float outFrom, float outTo) {
    return Clamp(MapValue_NoClamp(value, inFrom, inTo, outFrom, outTo), std::min(outFrom, outTo),
                 std::max(outFrom, outTo));
}
using Mapper = std::function<float(float)>;
Mapper MakeMap(float inFrom, float inTo, float outFrom, float outTo);
// Beyond the cliff it gives `outCliff`.
Mapper MakeCliffMap(float inStart, float inCliff, float outStart, float outEnd, float outCliff);

// Within the radius around the centre: even for one draw, and nearer to a bell with each further one.
float NormalDistribution(RandomGenerator& random, float centre, float radius, int draws);
inline int GetBitCount(std::uint32_t bits) { return std::popcount(bits); }
template <NamedEnumeration E> int GetEnumCount() { return EnumData<E>::Count(); }

struct ClosestPoint {
    float lineDistance; // from the line's start
    float sqrError;     // the squared distance of the point from there
};
// The direction has length 1.
ClosestPoint CalculateClosestPoint(Vector3 lineStart, Vector3 lineDirection, float lineLength, Vector3 point);

inline Quaternion GetQuaternionFromMatrix(const Matrix& matrix) { return LookRotation(matrix[2], matrix[1]); }
inline Matrix CopyMatrixWithNoScaling(const Matrix& matrix) {
    return MakeMatrix(matrix[3], GetQuaternionFromMatrix(matrix), Vector3(1));
}
bool Approximately(const Matrix& a, const Matrix& b);

// Calls the described operation of this name, if there is one; on an inactive object too.
template <class... Arguments>
void InstantlyInvoke(Tracked& instance, std::string_view operation, const Arguments&... arguments) {
    FindMember(instance, operation).Call(std::array<Value, sizeof...(Arguments)>{Value(arguments)...});
}

// These three look at the source first, then at all below it, active or not.
inline Ref<Object> FindChildByName(const Object& source, std::string_view name) {
    return Quovell::ObjectUtils::FindInChildren(source, name);
}
using Quovell::ObjectUtils::FindTagInChildren;
using Quovell::ObjectUtils::GetComponentInChildren;
// Never on the source itself.
using Quovell::ObjectUtils::GetComponentInParent;
// On the component's object, else on what is active below it, else above it.
template <class T> Ref<T> FindBehaviourInTree(const Component& source) {
    const Ref<T> below = source.GetObject().FindBelow<T>();
    return below ? below : GetComponentInParent<T>(source.GetObject());
}

// A view of the positions of the elements that are accepted. It refers to the list.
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
