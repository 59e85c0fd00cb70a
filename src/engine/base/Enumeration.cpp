/*
 * Turns the source text of an enumerator list and its values into a sorted table, and uses this
 * table to convert between values and names. For flags, combinations are split into single names
 * or put together from them.
 */
#include "engine/base/Enumeration.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include <algorithm>
#include <ranges>

namespace engine {

Enumeration::Enumeration(std::string_view name, std::string_view list, std::span<const Counted> values, bool isFlags)
    : m_name(name), m_isFlags(isFlags) {
    // Counts like the compiler does: "Left, Right = 5, None = -1" gives 0, 5 and -1. The counter
    // is unsigned, so that it may wrap from -1 to 0.
    unsigned next = 0;
    for (const auto part : std::views::split(list, ',')) {
        const std::string_view entry(part);
        const Counted& counted = values[m_members.size()];
        if (counted.given) next = counted.value;
        m_members.push_back({Trimmed(entry.substr(0, entry.find('='))), int(next++)});
    }
    // Comparing as unsigned puts negative values last. The sort is stable, so if two names share a
    // value, NameOf finds the one declared first.
    std::ranges::stable_sort(m_members, {}, [](const Member& member) { return unsigned(member.value); });
}

std::string_view Enumeration::NameOf(int value) const {
    const auto found = std::ranges::find(m_members, value, &Member::value);
    return found == m_members.end() ? "" : found->name;
}

bool Enumeration::Has(int value) const {
    if (!m_isFlags) return std::ranges::count(m_members, value, &Member::value) > 0;
    int all = 0;
    for (const Member& member : m_members) all |= member.value;
    // Besides -1, a value is valid if it has no bit outside the declared flags; 0 therefore passes
    // too.
    return value == -1 || (value & ~all) == 0;
}

std::string Enumeration::ToText(int value) const {
    if (const std::string_view name = NameOf(value); !name.empty()) return std::string(name);
    std::string names;
    int rest = m_isFlags ? value : 0;
    // Starts with the largest value, so that an enumerator for a combination is taken before its
    // parts. With Day = 1, Sunset = 2 and Night = 4, the value 5 first takes Night, then puts Day
    // in front: "Day, Night".
    for (const Member& member : std::views::reverse(m_members)) {
        if (member.value == 0 || (rest & member.value) != member.value) continue;
        names = std::string(member.name) + (names.empty() ? "" : ", ") + names;
        rest &= ~member.value;
    }
    // If a bit has no name, the whole value is written as a number: 9 leaves 8 over and gives "9".
    return names.empty() || rest != 0 ? engine::ToText(value) : names;
}

std::optional<int> Enumeration::Parse(std::string_view text, Match match) const {
    if (!m_isFlags || !text.contains(',')) return ParseOne(text, match);
    int all = 0;
    for (const auto part : std::views::split(text, ',')) {
        const std::optional<int> flag = ParseOne(Trimmed(std::string_view(part)), match);
        // One unknown name makes the whole text invalid.
        if (!flag) return {};
        all |= *flag;
    }
    return all;
}

std::optional<int> Enumeration::ParseOne(std::string_view text, Match match) const {
    // An exact match goes first, so that names that differ only in case are told apart.
    if (const auto exact = std::ranges::find(m_members, text, &Member::name); exact != m_members.end())
        return exact->value;
    if (match == Match::Exact) return {};
    for (const Member& member : m_members)
        if (EqualIgnoringCase(member.name, text)) return member.value;
    return match == Match::NameOrNumber ? ParseNumber<int>(text) : std::nullopt;
}

}
