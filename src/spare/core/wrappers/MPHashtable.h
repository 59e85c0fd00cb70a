/*
 * Wraps a hash map in a shared pointer, so copying costs only a pointer. Set overwrites an
 * existing value, while Add throws and keeps it.
 */
#pragma once
#include "core/Engine.h"
#include <any>

// A table with text keys and values of any type. Copies and clones share the same table.
class MPHashtable {
public:
    using Table = std::unordered_map<std::string, std::any>;

    explicit MPHashtable(std::size_t capacity = 0) : MPHashtable(Table(capacity)) {}
    explicit MPHashtable(Table entries) : m_table(std::make_shared<Table>(std::move(entries))) {}
    MPHashtable Clone() const { return *this; }
    Table& GetPsInstance() const { return *m_table; }

    int Count() const { return int(m_table->size()); }
    bool Contains(const std::string& key) const { return m_table->contains(key); }
    // The order is unspecified. Adding entries during a loop may rehash the map and make its
    // iterators invalid.
    auto Keys() const { return std::views::keys(*m_table); }
    auto begin() const { return m_table->begin(); }
    auto end() const { return m_table->end(); }

    // Checks for the key first because the map's own `[]` would insert it. Returns a copy, so
    // assigning to the result leaves the table as it is.
    std::any operator[](const std::string& key) const { return Contains(key) ? m_table->at(key) : std::any(); }
    void Set(const std::string& key, std::any value) { (*m_table)[key] = std::move(value); }
    void Add(const std::string& key, std::any value) {
        if (!m_table->emplace(key, std::move(value)).second) throw std::invalid_argument("The key is taken: " + key);
    }
    void Remove(const std::string& key) { m_table->erase(key); }
    void Clear() { m_table->clear(); }

private:
    std::shared_ptr<Table> m_table;
};
