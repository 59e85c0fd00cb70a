#pragma once
#include "core/Engine.h"
#include "core/collections/ReadOnlyListExtensions.h"
#include <climits>

// Helper functions that change or convert lists, queues and sets.
namespace Quovell {

namespace CollectionExtensions {

inline void AddRange(auto& collection, const auto& range) {
    for (const auto& item : range) collection.insert(collection.end(), item);
}

}

namespace ArrayExtensions {

using ReadOnlyListExtensions::Contains;

inline bool IsIndexValid(const auto& list, std::ptrdiff_t index) { return index >= 0 && index < std::ssize(list); }
// True if no element is null. A Ref to a destroyed object counts as null.
inline bool IsArrayValid(const auto& list) {
    return std::ranges::all_of(list, [](const auto& element) { return bool(element); });
}
inline void SwapLast(auto& list, int index) {
    if (IsIndexValid(list, index)) std::ranges::swap(list[index], list[std::size(list) - 1]);
}

// Converts all elements. `convert` returns an optional: if it is empty for any element, TryConvert returns nothing.
template <class To> std::optional<std::vector<To>> TryConvert(const auto& list, const auto& convert) {
    std::vector<To> converted;
    for (const auto& element : list) {
        std::optional<To> value = convert(element);
        if (!value) return {};
        converted.push_back(std::move(*value));
    }
    return converted;
}
// Converts all elements with Value::As<To>(). Returns nothing if an element can't be converted.
template <class To> std::optional<std::vector<To>> TryConvert(const auto& list) {
    return TryConvert<To>(list, [](const auto& element) { return Value(element).As<To>(); });
}
// Throws if an element can't be converted.
template <class To> std::vector<To> Convert(const auto& list, const auto&... convert) {
    return TryConvert<To>(list, convert...).value();
}

}

namespace Utils::ArrayUtils {

using CollectionExtensions::AddRange;

template <class T> void Add(std::vector<T>& list, std::type_identity_t<T> item) { list.push_back(std::move(item)); }
template <class T> void RemoveAt(std::vector<T>& list, int index) {
    if (!ArrayExtensions::IsIndexValid(list, index)) throw std::out_of_range("The list has no such index.");
    list.erase(list.begin() + index);
}

}

namespace ListExtensions {

// Returns false if the list already contains the entry.
inline bool AddUnique(auto& list, const auto& entry) {
    if (ReadOnlyListExtensions::Contains(list, entry)) return false;
    list.push_back(entry);
    return true;
}
inline bool AddUniqueFromRange(auto& list, const auto& entries) {
    bool added = false;
    for (const auto& entry : entries) added |= AddUnique(list, entry);
    return added;
}

inline void Shuffle(auto& list) {
    for (int count = int(std::size(list)); count > 1; --count)
        std::ranges::swap(list[Random::Range(0, count)], list[count - 1]);
}
inline void Shuffle(auto& list, RandomGenerator& random) {
    const int count = int(std::size(list));
    for (int i = 0; i < count - 1; ++i) std::ranges::swap(list[i], list[random.Next(i, count)]);
}

}

namespace CollectionUtils {

using ListExtensions::Shuffle;

// Returns the element whose score is nearest to 0. If several are equally near, returns the first of them.
template <class List> auto BestMatch(const List& list, const auto& score) {
    std::optional<std::ranges::range_value_t<List>> best;
    std::int64_t bestDistance = INT_MAX;
    for (const auto& element : list) {
        const std::int64_t distance = std::abs(std::int64_t(score(element)));
        if (distance >= bestDistance) continue;
        bestDistance = distance;
        best = element;
    }
    return best;
}
inline bool ContainsDuplicates(const auto& collection, auto& scratchSet) {
    scratchSet.clear();
    return std::ranges::any_of(collection, [&](const auto& element) { return !scratchSet.insert(element).second; });
}

}

namespace QueueExtensions {

template <class T> void Enqueue(std::deque<T>& queue, bool condition, std::type_identity_t<T> item) {
    if (condition) queue.push_back(std::move(item));
}
template <class T> std::optional<T> TryDequeue(std::deque<T>& queue) {
    if (queue.empty()) return {};
    T front = std::move(queue.front());
    queue.pop_front();
    return front;
}

}

}

namespace ArrayExtensions = Quovell::ArrayExtensions;
namespace ListExtensions = Quovell::ListExtensions;
