#pragma once
#include "core/Engine.h"

// The names and values of an enumeration whose type is only known at run time. Sorted like EnumData.
struct EnumDataContainer {
    // Throws if the type is not declared with ENUMERATION.
    static const EnumDataContainer& Get(const Shape& type) {
        if (!type.enumeration) throw std::invalid_argument("Type must be enum.");
        static std::map<const Shape*, EnumDataContainer> lookup;
        const auto [entry, isNew] = lookup.try_emplace(&type);
        if (!isNew) return entry->second;
        for (const Enumeration::Member& member : type.enumeration().Members()) {
            entry->second.values.push_back(member.value);
            entry->second.names.emplace_back(member.name);
        }
        return entry->second;
    }
    int Count() const { return int(values.size()); }

    std::vector<int> values;
    std::vector<std::string> names;
};
