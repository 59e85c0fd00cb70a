#pragma once
#include <algorithm>
#include <bit>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// A hash map that keeps its entries in the order in which they were added. Unlike in a standard map, adding or erasing
// an entry invalidates all iterators and references.
template <class Key, class Mapped> class OrderedMap {
public:
    using key_type = Key;
    using mapped_type = Mapped;
    using value_type = std::pair<Key, Mapped>; // never change the key of an entry that is in the map
    using iterator = value_type*;
    using const_iterator = const value_type*;
    using KeyView = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> entries) {
        for (const auto& [key, value] : entries) (*this)[key] = value;
    }
    OrderedMap(const OrderedMap&) = default;
    OrderedMap(OrderedMap&& other) noexcept { swap(other); }
    OrderedMap& operator=(OrderedMap other) noexcept {
        swap(other);
        return *this;
    }

    iterator begin() { return m_entries.data(); }
    iterator end() { return begin() + m_size; }
    const_iterator begin() const { return m_entries.data(); }
    const_iterator end() const { return begin() + m_size; }
    std::size_t size() const { return m_size; }
    bool empty() const { return m_size == 0; }
    bool operator==(const OrderedMap& other) const { return std::ranges::equal(*this, other); }

    iterator find(const KeyView& key) { return begin() + PlaceOf(key); }
    const_iterator find(const KeyView& key) const { return begin() + PlaceOf(key); }
    bool contains(const KeyView& key) const { return PlaceOf(key) != m_size; }
    Mapped& at(const KeyView& key) { return const_cast<Mapped&>(std::as_const(*this).at(key)); }
    const Mapped& at(const KeyView& key) const {
        const const_iterator entry = find(key);
        if (entry == end()) throw std::out_of_range("The map has no such key.");
        return entry->second;
    }

    Mapped& operator[](const KeyView& key) { return try_emplace(key).first->second; }
    std::pair<iterator, bool> try_emplace(const KeyView& key, Mapped value = {}) {
        if (const iterator entry = find(key); entry != end()) return {entry, false};
        if (m_size == m_entries.size()) m_entries.emplace_back(Key(key), Mapped());
        else m_entries[m_size].first = key;
        m_entries[m_size++].second = std::move(value);
        if (m_size * 2 <= m_slots.size()) Index(m_size - 1);
        else if (m_size > searchedInOrder || !m_slots.empty()) IndexAll();
        return {end() - 1, true};
    }

    // Takes linear time, because all later entries move.
    bool erase(const KeyView& key) {
        const std::size_t place = PlaceOf(key);
        if (place == m_size) return false;
        m_entries.erase(m_entries.begin() + place);
        --m_size;
        if (!m_slots.empty()) IndexAll();
        return true;
    }
    // Destroys the values from last to first, but keeps the memory of the entries.
    void clear() {
        m_slots.clear();
        while (m_size > 0) m_entries[--m_size].second = Mapped();
    }
    void reserve(std::size_t count) { m_entries.reserve(count); }
    void swap(OrderedMap& other) noexcept {
        m_entries.swap(other.m_entries);
        m_slots.swap(other.m_slots);
        std::swap(m_size, other.m_size);
    }

private:
    // If the map has at most this many entries, keys are compared one by one, which is faster than hashing.
    static constexpr std::size_t searchedInOrder = 24;

    // Returns the index of the entry, or m_size if the map doesn't contain the key.
    std::size_t PlaceOf(const KeyView& key) const {
        if (m_slots.empty()) return std::ranges::find(*this, key, &value_type::first) - begin();
        const std::uint32_t slot = m_slots[SlotOf(key)];
        return slot ? slot - 1 : m_size;
    }
    // Returns the slot of the key. If the map doesn't contain the key, returns the free slot for it.
    std::size_t SlotOf(const KeyView& key) const {
        const std::size_t mask = m_slots.size() - 1;
        std::size_t slot =
            // Multiply to spread the keys over all slots: the standard hash of a number is just the number itself.
            (std::hash<KeyView>()(key) * 0x9E3779B97F4A7C15ull >> 32) & mask;
        while (m_slots[slot] && m_entries[m_slots[slot] - 1].first != key) slot = (slot + 1) & mask;
        return slot;
    }
    void Index(std::size_t place) { m_slots[SlotOf(m_entries[place].first)] = std::uint32_t(place + 1); }
    void IndexAll() {
        m_slots.assign(std::bit_ceil(m_size * 2 + 1), 0);
        for (std::size_t place = 0; place < m_size; ++place) Index(place);
    }

    std::vector<value_type> m_entries; // the entries from index m_size on are unused
    // Hash table. Each slot holds the index of an entry + 1, or 0 if the slot is free. Empty until the map has more
    // than `searchedInOrder` entries.
    std::vector<std::uint32_t> m_slots;
    std::size_t m_size = 0;
};
