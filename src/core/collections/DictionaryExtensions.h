#pragma once
#include "core/Engine.h"
#include "core/collections/OrderedMap.h"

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

// Adds up the weights in order, and returns the key at which the sum reaches `share` (0 to 1) of the total weight.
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

// Holds a random generator that only RandomElementByWeight uses.
struct WeightedPicks {
    RandomGenerator random;
};
template <class Key> Key RandomElementByWeight(const OrderedMap<Key, float>& weights) {
    return ElementAtShareOfWeight(weights, Shared<WeightedPicks>().random.NextDouble());
}

// Returns the value of the key as a T, or nothing if the key is missing or its value can't be converted.
template <class T> std::optional<T> TryGetValue(const auto& map, const auto& key) {
    const auto entry = map.find(key);
    return entry == map.end() ? std::nullopt : entry->second.template As<T>();
}

}

namespace DictionaryExtensions = Quovell::DictionaryExtensions;
