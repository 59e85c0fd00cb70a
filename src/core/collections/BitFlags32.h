#pragma once
#include "core/Engine.h"

namespace Quovell::Utils {

// Holds 32 flags, which can be read and set by mask or by index. An index is taken modulo 32.
class BitFlags32 {
public:
    constexpr BitFlags32(int flags = 0) : m_flags(flags) {}

    template <class Index> static constexpr int SelectFlag(Index index) { return 1 << (int(index) & 31); }
    // Returns a mask with the flags of all members of E. The value of each member must itself be a mask.
    template <NamedEnumeration E> static int AllSelected() {
        return Combine(EnumerationOf<E>(), [](int mask) { return mask; });
    }
    // Returns a mask with the flags of all members of E. The value of each member must be a bit number, not a mask.
    template <NamedEnumeration E> static int AllSelectedNonFlags() {
        return Combine(EnumerationOf<E>(), SelectFlag<int>);
    }

    bool IsSet(int mask) const { return (m_flags & mask) == mask; }
    bool IsAnySet(int mask = ~0) const { return m_flags & mask; }
    // True if exactly these flags are set and no others.
    bool IsAllSet(int flags) const { return m_flags == flags; }
    bool IsIndexSet(int index) const { return IsSet(SelectFlag(index)); }
    int ToInt() const { return m_flags; }

    void Set(int mask, bool value) { m_flags = value ? m_flags | mask : m_flags & ~mask; }
    void SetIndex(int index, bool value) { Set(SelectFlag(index), value); }
    void Clear() { m_flags = 0; }

    bool operator==(const BitFlags32&) const = default;

private:
    static int Combine(const Enumeration& enumeration, int (*maskOf)(int value)) {
        int flags = 0;
        for (const Enumeration::Member& member : enumeration.Members()) flags |= maskOf(member.value);
        return flags;
    }

    int m_flags;

    DESCRIBE(BitFlags32, void, m_flags)
};

}

using Quovell::Utils::BitFlags32;
