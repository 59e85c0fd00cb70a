#pragma once
#include "core/collections/OrderedMap.h"

namespace Quovell {

// A map in which reading a missing key gives a default value, and adds nothing.
template <class Key, class Mapped> class DictionaryWithDefault : public OrderedMap<Key, Mapped> {
public:
    using OrderedMap<Key, Mapped>::OrderedMap;

    Mapped operator[](const Key& key) const {
        const auto entry = this->find(key);
        return entry == this->end() ? Mapped() : entry->second;
    }
    void Set(const Key& key, Mapped value) { this->try_emplace(key).first->second = std::move(value); }
    Mapped FindValue(const auto& accepts) const {
        for (const auto& [key, value] : *this)
            if (accepts(value)) return value;
        return {};
    }
};

namespace Utils {

// Another name for OrderedMap. Use this name where [] is meant to add missing keys.
template <class Key, class Mapped> using DictionaryWithNew = OrderedMap<Key, Mapped>;

}

}
