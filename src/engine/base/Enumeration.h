#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Declares an enum class whose enumerators have names at run time. Works in a namespace and in a class:
//   ENUMERATION(SideDirection, Left, Right = 5, None = -1)
//   FLAG_ENUMERATION(TimesOfDay, Day = 1, Sunset = 2, Night = 4)
// Values are 32-bit numbers, or earlier enumerators combined with |. Never rename an enumerator: its name is saved and
// sent.
#define ENUMERATION(Name, ...) ENGINE_ENUMERATION(Name, false, __VA_ARGS__)
#define FLAG_ENUMERATION(Name, ...) ENGINE_ENUMERATION(Name, true, __VA_ARGS__)

// Declares the enum class `Name`, and a struct with the names and values of its enumerators. EnumerationOf() reads the
// struct, because C++ can't list enumerators at run time.
#define ENGINE_ENUMERATION(Name, flags, ...)                                                                           \
    enum class Name : int { __VA_ARGS__ };                                                                             \
    struct Name##Members {                                                                                             \
        struct Values {                                                                                                \
            ::engine::Counted __VA_ARGS__;                                                                             \
        };                                                                                                             \
        static constexpr const char *name = #Name, *list = #__VA_ARGS__;                                               \
        static constexpr bool isFlags = flags;                                                                         \
    };                                                                                                                 \
    ENGINE_LINK_MEMBERS(Name)
#define ENGINE_LINK_MEMBERS(Name) static_assert(sizeof(::engine::LinkMembers<Name, Name##Members>) > 0);

namespace engine {

// The value of an enumerator. `given` is true if the declaration contains the value, as in `Right = 5`.
struct Counted {
    constexpr Counted() = default;
    constexpr Counted(std::int64_t number) : value(int(number)), given(true) {}
    constexpr operator int() const { return value; }
    int value = 0;
    bool given = false;
};

// Lets EnumerationOf<E>() find the names that the macro ENUMERATION has declared for the enum E.
template <class E> struct MembersKey {
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wundefined-inline"
    friend constexpr auto MembersOf(MembersKey);
#pragma clang diagnostic pop
};
template <class E, class Members> struct LinkMembers {
    friend constexpr auto MembersOf(MembersKey<E>) { return static_cast<Members*>(nullptr); }
};
template <class E>
concept NamedEnumeration = std::is_enum_v<E> && requires { MembersOf(MembersKey<E>()); };
template <NamedEnumeration E> using MembersRecord = std::remove_pointer_t<decltype(MembersOf(MembersKey<E>()))>;

// The names and values of an enumeration, for use at run time.
class Enumeration {
public:
    struct Member {
        std::string_view name;
        int value;
    };
    enum class Match { Exact, IgnoringCase, NameOrNumber };

    Enumeration(std::string_view name, std::string_view list, std::span<const Counted> values, bool isFlags);

    std::string_view Name() const { return m_name; }
    bool IsFlags() const { return m_isFlags; }
    std::span<const Member> Members() const { return m_members; } // sorted by value, negative values last
    std::string_view NameOf(int value) const;                     // empty if no enumerator has this value
    // true for the value of an enumerator; for flags, also for combinations and -1 (all flags)
    bool Has(int value) const;
    // Combined flags give "Day, Night". A value without a name gives its decimal number.
    std::string ToText(int value) const;
    // Returns the value of the enumerator with this name. Flags can be combined, as in "Day, Night". `NameOrNumber`
    // also accepts numbers, and ignores upper and lower case.
    std::optional<int> Parse(std::string_view text, Match match = Match::Exact) const;

private:
    std::optional<int> ParseOne(std::string_view text, Match match) const;

    std::string_view m_name;
    std::vector<Member> m_members;
    bool m_isFlags;
};

template <NamedEnumeration E> const Enumeration& EnumerationOf() {
    using Record = MembersRecord<E>;
    using Values = typename Record::Values;
    static const Enumeration enumeration(
        Record::name, Record::list, __builtin_bit_cast(std::array<Counted, sizeof(Values) / sizeof(Counted)>, Values()),
        Record::isFlags);
    return enumeration;
}

template <NamedEnumeration E> std::string_view NameOf(E value) { return EnumerationOf<E>().NameOf(int(value)); }
template <NamedEnumeration E> std::string ToText(E value) { return EnumerationOf<E>().ToText(int(value)); }
template <NamedEnumeration E>
std::optional<E> ParseEnumeration(std::string_view text, Enumeration::Match match = Enumeration::Match::Exact) {
    const std::optional<int> value = EnumerationOf<E>().Parse(text, match);
    return value ? std::optional(E(*value)) : std::nullopt;
}

template <class E>
concept FlagEnumeration = NamedEnumeration<E> && MembersRecord<E>::isFlags;
// Returns whether `value` has any of these flags.
template <FlagEnumeration E> constexpr bool HasFlag(E value, E flags) { return int(value) & int(flags); }

// Operators for flags. They work in every namespace that has `using namespace engine`.
template <FlagEnumeration E> constexpr E operator|(E a, E b) { return E(int(a) | int(b)); }
template <FlagEnumeration E> constexpr E operator&(E a, E b) { return E(int(a) & int(b)); }
template <FlagEnumeration E> constexpr E operator~(E a) { return E(~int(a)); }
template <FlagEnumeration E> constexpr E& operator|=(E& a, E b) { return a = a | b; }
template <FlagEnumeration E> constexpr E& operator&=(E& a, E b) { return a = a & b; }

}
