#pragma once
#include <algorithm>
#include <optional>
#include <ranges>
#include <stdexcept>
#include <vector>

// Searches in any list that has a size and an index. Where nothing is found, an element's default value stands in.
namespace Quovell::ReadOnlyListExtensions {

template <class List> using ElementOf = std::ranges::range_value_t<List>;

template <class List> std::optional<ElementOf<List>> TryGetIndex(const List& list, std::ptrdiff_t index) {
    if (index < 0 || index >= std::ssize(list)) return {};
    return list[index];
}
inline auto TryGetFirst(const auto& list) { return TryGetIndex(list, 0); }
inline auto TryGetLast(const auto& list) { return TryGetIndex(list, std::ssize(list) - 1); }
// These two throw for an empty list.
inline auto First(const auto& list) { return TryGetFirst(list).value(); }
inline auto Last(const auto& list) { return TryGetLast(list).value(); }
template <class List> auto FirstOrDefault(const List& list) { return TryGetFirst(list).value_or(ElementOf<List>()); }
template <class List> auto LastOrDefault(const List& list) { return TryGetLast(list).value_or(ElementOf<List>()); }

inline bool Contains(const auto& list, const auto& element) {
    return std::find(std::begin(list), std::end(list), element) != std::end(list);
}
inline bool Exists(const auto& list, const auto& accepts) { return std::ranges::any_of(list, accepts); }
// -1 if there is none.
inline int FindIndex(const auto& list, const auto& accepts) {
    const auto found = std::ranges::find_if(list, accepts);
    return found == std::end(list) ? -1 : int(found - std::begin(list));
}
template <class List> auto Find(const List& list, const auto& accepts) {
    return TryGetIndex(list, FindIndex(list, accepts)).value_or(ElementOf<List>());
}
inline auto ConvertAll(const auto& list, const auto& convert) {
    const auto converted = std::views::transform(list, convert);
    return std::vector<ElementOf<decltype(converted)>>(converted.begin(), converted.end());
}

// In an ascending list: the index of an equal element, or else ~index of where it would be inserted.
inline int BinarySearch(const auto& list, const auto& value) {
    const auto found = std::lower_bound(std::begin(list), std::end(list), value);
    const int index = int(found - std::begin(list));
    return found == std::end(list) || value < *found ? ~index : index;
}
// The nearest element, by closeness(higher, lower). Throws for an empty list.
inline auto BinarySearchClosest(const auto& list, const auto& value, const auto& closeness, bool midpointRoundUp) {
    const int found = BinarySearch(list, value);
    if (found >= 0) return list[found];
    if (~found == 0) return First(list);
    if (~found == std::ssize(list)) return Last(list);
    const auto lower = list[~found - 1], upper = list[~found];
    const auto toLower = closeness(value, lower), toUpper = closeness(upper, value);
    return toUpper < toLower || (toUpper == toLower && midpointRoundUp) ? upper : lower;
}
// Order alone tells no distance, so every value between two elements counts as their midpoint.
inline auto BinarySearchClosest(const auto& list, const auto& value, bool midpointRoundUp) {
    return BinarySearchClosest(list, value, [](const auto&, const auto&) { return 0; }, midpointRoundUp);
}

}

namespace Quovell::ReadOnlyCollectionExtensions {

// A collection, or a pointer or optional that may hold one.
template <class Collection> bool IsNullOrEmpty(const Collection& collection) {
    if constexpr (std::ranges::range<Collection>) return std::ranges::empty(collection);
    else return !collection || std::ranges::empty(*collection);
}

}

namespace ReadOnlyListExtensions = Quovell::ReadOnlyListExtensions;
