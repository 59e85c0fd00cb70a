/*
 * Compares two optional texts, either as they are or, in the mode that ignores case, after
 * converting both to upper case.
 */
#pragma once
#include "engine/text/Unicode.h"
#include <compare>
#include <optional>

namespace Quovell {

// Sorts GUI controls by their texts. Controls without a text come first.
class GUIContentComparer {
public:
    enum class StringComparison { Ordinal, OrdinalIgnoreCase };
    using Content = std::optional<std::string>;
    static const GUIContentComparer Comparer;

    constexpr explicit GUIContentComparer(StringComparison comparison = StringComparison::Ordinal)
        : m_stringComparison(comparison) {}

    std::strong_ordering Compare(const Content& a, const Content& b) const {
        // An empty optional is less than any text and equal to another empty one, so this line
        // settles missing texts in both modes. After it, both can be dereferenced.
        if (!a || !b || m_stringComparison == StringComparison::Ordinal) return a <=> b;
        return engine::ToUpper(*a) <=> engine::ToUpper(*b);
    }

private:
    StringComparison m_stringComparison;
};
// The class is still incomplete inside its own body, so the constant is only declared there and
// defined here.
inline constexpr GUIContentComparer GUIContentComparer::Comparer{};

}
