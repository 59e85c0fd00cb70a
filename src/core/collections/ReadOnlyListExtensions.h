#pragma once
#include <algorithm>
#include <optional>
#include <ranges>
#include <stdexcept>
#include <vector>

// Search functions for any list that has a size and an operator[].
namespace Quovell::ReadOnlyListExtensions {

template <class List> using ElementOf = std::ranges::range_value_t<List>;

template <class List> std::optional<ElementOf<List>> TryGetIndex(const List& list, std::ptrdiff_t index) {
    if (index < 0 || index >= std::ssize(list)) return {};
    return list[index];
}
inline auto TryGetFirst(const auto& list) { return TryGetIndex(list, 0); }
inline auto TryGetLast(const auto& list) { return TryGetIndex(list, std::ssize(list) - 1); }
// Throws if the list is empty.
inline auto First(const auto& list) { return TryGetFirst(list).value(); }
// Throws if the list is empty.
inline auto Last(const auto& list) { return TryGetLast(list).value(); }
template <class List> auto FirstOrDefault(const List& list) { return TryGetFirst(list).value_or(ElementOf<List>()); }
template <class List> auto LastOrDefault(const List& list) { return TryGetLast(list).value_or(ElementOf<List>()); }

inline bool Contains(const auto& list, const auto& element) {
    return std::find(std::begin(list), std::end(list), element) != std::end(list);
}
inline bool Exists(const auto& list, const auto& accepts) { return std::ranges::any_of(list, accepts); }
// Returns the index of the first accepted element, or -1 if there is none.
inline int FindIndex(const auto& list, const auto& accepts) {
    const auto found = std::ranges::find_if(list, accepts);
    return found == std::end(list) ? -1 : int(found - std::begin(list));
}
// Returns the first accepted element, or a default value if there is none.
template <class List> auto Find(const List& list, const auto& accepts) {
    return TryGetIndex(list, FindIndex(list, accepts)).value_or(ElementOf<List>());
}
inline auto ConvertAll(const auto& list, const auto& convert) {
    const auto converted = std::views::transform(list, convert);
    return std::vector<ElementOf<decltype(converted)>>(converted.begin(), converted.end());
}

// Searches an ascending list. Returns the index of any equal element. If there is none, returns ~index of the place
// where the value would be inserted.
inline int BinarySearch(const auto& list, const auto& value) {
    int low = 0, high = int(std::ssize(list)) - 1;
    while (low <= high) {
        const int middle = (low + high) / 2;
        if (list[middle] < value) low = middle + 1;
        else if (value < list[middle]) high = middle - 1;
        else return middle;
    }
    return ~low;
}
// Returns the element nearest to `value` in an ascending list. `closeness(higher, lower)` must return the distance
// between two values.
inline auto BinarySearchClosest(const auto& list, const auto& value, const auto& closeness, bool midpointRoundUp) {
    const int found = BinarySearch(list, value);
    if (found >= 0) return list[found];
    if (~found == 0) return First(list);
    if (~found == std::ssize(list)) return Last(list);
    const auto lower = list[~found - 1], upper = list[~found];
    const auto toLower = closeness(value, lower), toUpper = closeness(upper, value);
    return toUpper < toLower || (toUpper == toLower && midpointRoundUp) ? upper : lower;
}
// Without `closeness`, a value between two elements counts as midway: the result is the upper element if
// `midpointRoundUp` is true, otherwise the lower one.
inline auto BinarySearchClosest(const auto& list, const auto& value, bool midpointRoundUp) {
    return BinarySearchClosest(list, value, [](const auto&, const auto&) { return 0; }, midpointRoundUp);
}

}

namespace Quovell::ReadOnlyCollectionExtensions {

// `collection` may also be an optional, or a pointer to a collection.
template <class Collection> bool IsNullOrEmpty(const Collection& collection) {
    if constexpr (std::ranges::range<Collection>) return std::ranges::empty(collection);
    else return !collection || std::ranges::empty(*collection);
}

}

namespace ReadOnlyListExtensions = Quovell::ReadOnlyListExtensions;
