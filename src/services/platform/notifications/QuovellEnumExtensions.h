#pragma once
#include "core/Engine.h"

// For the enumerations whose numbers are the hashes of their names.

namespace QuovellEnumExtensions {

// A number that has no name is written as "0x2A".
template <class Enumeration> std::string GetString(Enumeration value) {
    const std::string_view name = NameOf(value);
    return name.empty() ? fmt::format("0x{:X}", unsigned(value)) : std::string(name);
}

}

namespace QuovellEnumComparers {

// Both the hash and the equality of a map's keys: such a number needs no hashing.
template <class Enumeration> struct EqualityComparer {
    std::size_t operator()(Enumeration value) const { return unsigned(value); }
    bool operator()(Enumeration a, Enumeration b) const { return a == b; }
};

template <class Enumeration, class Value>
using Map = std::unordered_map<Enumeration, Value, EqualityComparer<Enumeration>, EqualityComparer<Enumeration>>;

}
