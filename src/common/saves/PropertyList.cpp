/*
 * Keeps properties in the order in which they were added, with a map from the checksum of a name
 * to its index in m_properties. Set and Remove must change both together, or lookups would return
 * the wrong property.
 */
#include "common/saves/PropertyList.h"
#include "core/QVCRC32.h"

namespace {

bool IsLineBreak(char letter) { return letter == '\n' || letter == '\r'; }

// Replaces each line break by one space, so "\r\n" becomes two spaces and the length stays the
// same.
void AssignOnOneLine(std::string& line, std::string_view text) {
    line = text;
    std::ranges::replace_if(line, IsLineBreak, ' ');
}

// Names are stored without line breaks, so the checksum has to be taken from the same form. The
// copy is made only if it is needed.
std::uint32_t NameCRC(std::string_view name) {
    if (std::ranges::none_of(name, IsLineBreak)) return QVCRC32::Generate(name, QVCRC32::Case::Lower);
    std::string line;
    AssignOnOneLine(line, name);
    return QVCRC32::Generate(line, QVCRC32::Case::Lower);
}

}

// The pointer refers into m_properties and can become invalid when a property is added or removed.
const PropertyList::Property* PropertyList::Find(std::string_view name) const {
    const auto found = m_places.find(NameCRC(name));
    return found == m_places.end() ? nullptr : &m_properties[found->second];
}

// Returns true if the property is new. Otherwise only the value changes, and the name keeps its
// first spelling.
bool PropertyList::Set(std::string_view name, std::string_view value) {
    const auto [entry, isNew] = m_places.try_emplace(NameCRC(name), m_properties.size());
    if (!isNew) {
        AssignOnOneLine(m_properties[entry->second].value, value);
        return false;
    }
    // Fill a new Property before changing m_properties, because `name` and `value` may refer to texts in m_properties.
    Property property;
    // A reused property still contains its old texts, so all its fields are assigned below.
    if (!m_removed.empty()) {
        property = std::move(m_removed.back());
        m_removed.pop_back();
    }
    AssignOnOneLine(property.name, name);
    AssignOnOneLine(property.value, value);
    property.nameCRC = entry->first;
    m_properties.push_back(std::move(property));
    return true;
}

// The extracted node keeps the index available after the entry has left the map. Erasing moves
// later properties down by one, and their indices must follow: if index 1 of 0 to 3 is removed, 2
// and 3 become 1 and 2.
void PropertyList::Remove(std::string_view name) {
    const auto removed = m_places.extract(NameCRC(name));
    if (!removed) return;
    m_removed.push_back(std::move(m_properties[removed.mapped()]));
    m_properties.erase(m_properties.begin() + removed.mapped());
    for (std::size_t& place : std::views::values(m_places))
        if (place > removed.mapped()) --place;
}
