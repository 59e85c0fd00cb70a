#pragma once
#include "core/Engine.h"

// Functions for enumerations whose numbers are the hashes of their names.

namespace QuovellEnumExtensions {

// Returns the value's name, or its number in the form "0x2A" if it has no name.
template <class Enumeration> std::string GetString(Enumeration value) {
    const std::string_view name = NameOf(value);
    return name.empty() ? fmt::format("0x{:X}", unsigned(value)) : std::string(name);
}

}

namespace QuovellEnumComparers {

// Hash function and equality for maps with an enumeration as key. The hash of a value is the value's own number.
template <class Enumeration> struct EqualityComparer {
    std::size_t operator()(Enumeration value) const { return unsigned(value); }
    bool operator()(Enumeration a, Enumeration b) const { return a == b; }
};

template <class Enumeration, class Value>
using Map = std::unordered_map<Enumeration, Value, EqualityComparer<Enumeration>, EqualityComparer<Enumeration>>;

}
