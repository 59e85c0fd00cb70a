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

// A hash map that keeps its entries in the order in which their keys came, for wherever that order can be seen: in
// written texts and in seeded draws. It is used like a standard map, but adding or erasing moves the entries, and
// erasing takes linear time. Clearing keeps all memory, that of text keys too.
template <class Key, class Mapped> class OrderedMap {
public:
    using key_type = Key;
    using mapped_type = Mapped;
    using value_type = std::pair<Key, Mapped>; // never change a key in place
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

    bool erase(const KeyView& key) {
        const std::size_t place = PlaceOf(key);
        if (place == m_size) return false;
        m_entries.erase(m_entries.begin() + place);
        --m_size;
        if (!m_slots.empty()) IndexAll();
        return true;
    }
    // The values go from the last to the first.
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
    static constexpr std::size_t searchedInOrder = 24; // up to here, comparing keys beats hashing them

    // The size, for a key that it does not have.
    std::size_t PlaceOf(const KeyView& key) const {
        if (m_slots.empty()) return std::ranges::find(*this, key, &value_type::first) - begin();
        const std::uint32_t slot = m_slots[SlotOf(key)];
        return slot ? slot - 1 : m_size;
    }
    // The slot that has the key, or the free one in which it belongs.
    std::size_t SlotOf(const KeyView& key) const {
        const std::size_t mask = m_slots.size() - 1;
        std::size_t slot =
            (std::hash<KeyView>()(key) * 0x9E3779B97F4A7C15ull >> 32) & mask; // numbers hash as themselves
        while (m_slots[slot] && m_entries[m_slots[slot] - 1].first != key) slot = (slot + 1) & mask;
        return slot;
    }
    void Index(std::size_t place) { m_slots[SlotOf(m_entries[place].first)] = std::uint32_t(place + 1); }
    void IndexAll() {
        m_slots.assign(std::bit_ceil(m_size * 2 + 1), 0);
        for (std::size_t place = 0; place < m_size; ++place) Index(place);
    }

    std::vector<value_type> m_entries;  // those from `m_size` on are spare
    std::vector<std::uint32_t> m_slots; // an entry's place + 1, or 0; a small map has none
    std::size_t m_size = 0;
};
