#pragma once
#include "core/collections/EnumData.h"

namespace Quovell::EnumUtilities {

template <NamedEnumeration E> const std::vector<std::string>& GetNames() { return EnumData<E>::Names(); }
template <NamedEnumeration E> const std::vector<E>& GetValues() { return EnumData<E>::Values(); }
template <NamedEnumeration E> std::vector<int> GetValuesAsInt() {
    std::vector<int> numbers;
    for (const E value : GetValues<E>()) numbers.push_back(int(value));
    return numbers;
}

template <NamedEnumeration E> bool IsDefined(E value) { return !NameOf(value).empty(); }
template <NamedEnumeration E> std::optional<E> TryConvertEnum(E value) {
    return IsDefined(value) ? std::optional(value) : std::nullopt;
}

// Throws if the enumeration has no member with exactly this name.
template <NamedEnumeration E> E Parse(std::string_view name) {
    if (const std::optional<E> value = ParseEnumeration<E>(name)) return *value;
    throw std::invalid_argument(fmt::format("{} has no member '{}'.", EnumerationOf<E>().Name(), name));
}
template <NamedEnumeration E> E SafeParse(std::string_view name, E fallback) {
    return ParseEnumeration<E>(name).value_or(fallback);
}

}

namespace Quovell::GenericExtensions {

// True if this value is marked as obsolete. To mark members, define a function next to the enumeration:
//   inline std::array<std::string_view, 1> ObsoleteNames(Side) { return {"Unknown"}; }
template <NamedEnumeration E> bool IsObsolete(E value) {
    if constexpr (requires { ObsoleteNames(value); }) {
        const auto obsolete = ObsoleteNames(value);
        for (const Enumeration::Member& member : EnumerationOf<E>().Members())
            if (E(member.value) == value && std::ranges::count(obsolete, member.name) == 0) return false;
        return EnumUtilities::IsDefined(value);
    } else {
        return false;
    }
}

}

namespace EnumUtilities = Quovell::EnumUtilities;
