#pragma once
#include "core/Engine.h"

// Lists the names and values of an enumeration's members. The lists are sorted by value, with negative values at the
// end.
template <NamedEnumeration E> class EnumData {
public:
    static int Count() { return int(EnumerationOf<E>().Members().size()); }
    static const std::vector<E>& Values() {
        static const std::vector<E> values = Column<E>(&Enumeration::Member::value);
        return values;
    }
    static const std::vector<std::string>& Names() {
        static const std::vector<std::string> names = Column<std::string>(&Enumeration::Member::name);
        return names;
    }
    static std::vector<E> ToEnumArray(std::span<const int> values) {
        const auto members = values | std::views::transform([](int value) { return E(value); });
        return {members.begin(), members.end()};
    }

private:
    template <class T> static std::vector<T> Column(auto field) {
        std::vector<T> column;
        for (const Enumeration::Member& member : EnumerationOf<E>().Members()) column.push_back(T(member.*field));
        return column;
    }
};
