/*
 * Picks behaviour at compile time from the element type. EqualsDeep and GetHashCodeDeep recurse
 * through ranges and dereference nullable values until they reach plain ones, while Join handles
 * one level only. The list views hold no elements of their own, so the list must outlive them.
 */
#pragma once
#include "core/Engine.h"
#include <list>

namespace Quovell {

// Lazy views of a std::list: its elements in reverse order, or its iterators ("nodes") in either order.
namespace LinkedListExtensions {

inline auto Reverse(auto& list) { return std::views::reverse(list); }
// A loop must not erase the node it is at, since the step to the next one starts there.
inline auto Nodes(auto& list) { return std::views::iota(list.begin(), list.end()); }
inline auto NodesReverse(auto& list) { return std::views::reverse(Nodes(list)); }

}

// Compares and hashes nested sequences, and joins sequences to a text. Elements may be empty pointers or optionals.
namespace IEnumerableExtensions {

template <class T>
concept Nullable = !std::ranges::range<T> && requires(const T& value) {
    bool(value);
    *value;
};

template <class A, class B> bool EqualsDeep(const A& a, const B& b) {
    if constexpr (Nullable<A> && Nullable<B>) return a && b ? EqualsDeep(*a, *b) : !a && !b;
    else if constexpr (std::ranges::range<A> != std::ranges::range<B>) return false;
    else if constexpr (std::ranges::range<A>)
        return std::ranges::equal(a, b, [](const auto& x, const auto& y) { return EqualsDeep(x, y); });
    else return a == b;
}

template <class T> std::int32_t GetHashCodeDeep(const T& value) {
    if constexpr (Nullable<T>) {
        return value ? GetHashCodeDeep(*value) : -1;
    } else if constexpr (std::ranges::range<T>) {
        std::uint32_t hash = 541, place = 0;
        // An empty element contributes (-1 + 1) * 1 = 0, but the hash is still multiplied, so a
        // sequence of one empty element gives 541 * 397 = 214777 and an empty sequence gives 541.
        for (const auto& element : value) hash = hash * 397 ^ (std::uint32_t(GetHashCodeDeep(element)) + 1) * ++place;
        return std::int32_t(hash);
    } else {
        return std::int32_t(std::hash<T>()(value));
    }
}

template <class Sequence>
std::string Join(const Sequence& sequence, std::string_view separator,
                 [[maybe_unused]] std::string_view nullSubstitute = {}) {
    std::string joined;
    std::string_view before;
    for (const auto& element : sequence) {
        // Adds nothing before the first element and the separator before later ones, so none
        // trails.
        joined += std::exchange(before, separator);
        if constexpr (Nullable<std::ranges::range_value_t<Sequence>>)
            joined += element ? Value(*element).ToText() : std::string(nullSubstitute);
        else joined += Value(element).ToText();
    }
    return joined;
}

}

}
