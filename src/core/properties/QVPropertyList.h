#pragma once
#include "engine/text/Numbers.h"
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Quovell {

// A list of named values, stored as texts in the order in which they were added. A value is found by the hash of its
// name, ignoring case.
class QVPropertyList {
public:
    struct Property {
        std::string value;
        std::uint32_t nameCRC = 0;
        std::string name; // empty after loading, until AssociateNameWithProperty sets it
    };

    static std::uint32_t GetCRC(std::string_view name);

    const std::vector<Property>& Properties() const { return m_properties; }
    void SetProperties(std::vector<Property> properties) { m_properties = std::move(properties); }
    void Clear() { m_properties.clear(); }

    // Adds or replaces a text, bool or number. Rejects a text with a line feed, because each value is one line in the
    // file.
    template <class T> void AddProperty(std::string_view name, const T& value) {
        AddProperty(name, GetCRC(name), value);
    }
    void AddProperty(std::string_view name, std::uint32_t nameCRC, std::string_view value);
    template <class T>
        requires std::is_arithmetic_v<T>
    void AddProperty(std::string_view name, std::uint32_t nameCRC, T value) {
        AddProperty(name, nameCRC, engine::ToText(value));
    }
    bool RemoveProperty(std::string_view name) { return RemoveProperty(GetCRC(name)); }
    bool RemoveProperty(std::uint32_t nameCRC);
    bool AssociateNameWithProperty(std::string_view name);

    // Returns null if the property is missing. The pointer is valid until the list changes.
    const Property* GetProperty(std::string_view name) const { return GetProperty(GetCRC(name)); }
    const Property* GetProperty(std::uint32_t nameCRC) const;
    bool PropertyValid(std::string_view name) const { return GetProperty(name); }

    // Returns the default if the value is missing or damaged. A damaged value is logged.
    std::string AsString(std::string_view name, std::string_view byDefault = {}) const;
    bool AsBool(std::string_view name, bool byDefault = false) const;
    int AsInt(std::string_view name, int byDefault = 0) const;
    std::uint32_t AsUInt(std::string_view name, std::uint32_t byDefault = 0) const;
    std::int64_t AsLong(std::string_view name, std::int64_t byDefault = 0) const;
    std::uint64_t AsULong(std::string_view name, std::uint64_t byDefault = 0) const;
    float AsFloat(std::string_view name, float byDefault = 0) const;
    double AsDouble(std::string_view name, double byDefault = 0) const;

private:
    template <class T> T As(std::string_view name, T byDefault) const;
    Property* Find(std::uint32_t nameCRC) { return const_cast<Property*>(GetProperty(nameCRC)); }

    std::vector<Property> m_properties;
};

}

using Quovell::QVPropertyList;
