#pragma once
#include "core/Engine.h"

// The properties of one save, in the order of its file. A name counts without regard to case and keeps the spelling in
// which it first came.
class PropertyList {
public:
    struct Property {
        std::string name, value;
        std::uint32_t nameCRC = 0; // of the name in lower case: what tells properties apart
    };

    auto begin() const { return m_properties.begin(); }
    auto end() const { return m_properties.end(); }
    std::size_t size() const { return m_properties.size(); }

    // None if there is no such. It lasts until the list changes.
    const Property* Find(std::string_view name) const;
    // True if it is new. Line breaks become blanks, for the file has no way to escape them.
    bool Set(std::string_view name, std::string_view value);
    void Remove(std::string_view name);

private:
    using Places = std::unordered_map<std::uint32_t, std::size_t, std::hash<std::uint32_t>, std::equal_to<>,
                                      Memory::Allocator<std::pair<const std::uint32_t, std::size_t>>>;

    std::vector<Property> m_properties;
    Places m_places;                 // by name CRC
    std::vector<Property> m_removed; // for their memory: many are removed and set anew at each save
};
