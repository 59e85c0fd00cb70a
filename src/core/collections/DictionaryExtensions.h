#pragma once
#include "core/Engine.h"
#include "core/collections/OrderedMap.h"

// Helpers on maps of any kind.
namespace Quovell::DictionaryExtensions {

template <class Map> void AddOrReplace(Map& map, const auto& key, typename Map::mapped_type value) {
    map[key] = std::move(value);
}
inline auto& TryGetOrNew(auto& map, const auto& key) { return map[key]; }
inline auto& TryGetOrNew(auto& map, const auto& key, const auto& construct) {
    const auto entry = map.find(key);
    return (entry != map.end() ? entry : map.try_emplace(key, construct()).first)->second;
}
template <class Map> auto TryGetWithDefault(const Map& map, const auto& key, typename Map::mapped_type defaultValue) {
    const auto entry = map.find(key);
    return entry != map.end() ? entry->second : defaultValue;
}

template <class Map> void ResizeAndCopyValues(const Map& map, std::vector<typename Map::mapped_type>& values) {
    values.clear();
    for (const auto& [key, value] : map) values.push_back(value);
}
template <class Map> auto GetValues(const Map& map) {
    std::vector<typename Map::mapped_type> values;
    ResizeAndCopyValues(map, values);
    return values;
}

}

namespace VriskDictionaryExtensions {

// The key at which the sum of the weights reaches that share of the whole; a default key for an empty map.
template <class Key> Key ElementAtShareOfWeight(const OrderedMap<Key, float>& weights, double share) {
    float whole = 0;
    for (const auto& [key, weight] : weights) whole += weight;
    const float target = float(share * whole);
    float sum = 0;
    for (const auto& [key, weight] : weights) {
        sum += weight;
        if (sum >= target) return key;
    }
    return {};
}

// All weighted picks share one generator, which takes nothing from any other.
struct WeightedPicks {
    RandomGenerator random;
};
template <class Key> Key RandomElementByWeight(const OrderedMap<Key, float>& weights) {
    return ElementAtShareOfWeight(weights, Shared<WeightedPicks>().random.NextDouble());
}

// From a map of Values; none for a missing key, and for a value that does not convert.
template <class T> std::optional<T> TryGetValue(const auto& map, const auto& key) {
    const auto entry = map.find(key);
    return entry == map.end() ? std::nullopt : entry->second.template As<T>();
}

}

namespace DictionaryExtensions = Quovell::DictionaryExtensions;
