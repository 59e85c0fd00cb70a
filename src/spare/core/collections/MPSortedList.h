#pragma once
#include <map>
#include <ranges>
#include <stdexcept>

// A map whose values are in the ascending order of their keys.
template <class Key, class Mapped> class MPSortedList {
public:
    bool Any() const { return !m_entries.empty(); }
    bool ContainsKey(const Key& key) const { return m_entries.contains(key); }
    auto Values() const { return std::views::values(m_entries); }

    const Mapped& Item(const Key& key) const { return m_entries.at(key); }
    void SetItem(const Key& key, Mapped value) { m_entries.insert_or_assign(key, std::move(value)); }
    // Throws if the list already has this key.
    void Add(const Key& key, Mapped value) {
        if (!m_entries.try_emplace(key, std::move(value)).second)
            throw std::invalid_argument("The list has this key already.");
    }

private:
    std::map<Key, Mapped> m_entries;
};
