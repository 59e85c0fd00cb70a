#pragma once
#include "core/Engine.h"

// The properties of a save, in the order of the file. Names are compared without regard to case, and keep the spelling
// with which they were first set.
class PropertyList {
public:
    struct Property {
        std::string name, value;
        std::uint32_t nameCRC = 0; // checksum of the name in lower case; identifies the property
    };

    auto begin() const { return m_properties.begin(); }
    auto end() const { return m_properties.end(); }
    std::size_t size() const { return m_properties.size(); }

    // Returns null if there is no such property. The pointer is valid until the list changes.
    const Property* Find(std::string_view name) const;
    // Adds or changes a property, and returns true if it is new. Replaces line breaks by blanks, because the save file
    // cannot contain line breaks in a text.
    bool Set(std::string_view name, std::string_view value);
    void Remove(std::string_view name);

private:
    using Places = std::unordered_map<std::uint32_t, std::size_t, std::hash<std::uint32_t>, std::equal_to<>,
                                      Memory::Allocator<std::pair<const std::uint32_t, std::size_t>>>;

    std::vector<Property> m_properties;
    Places m_places; // index in m_properties for each nameCRC
    // Removed properties. `Set` reuses their memory for new properties.
    std::vector<Property> m_removed;
};
