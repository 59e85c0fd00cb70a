/*
 * Stores values as text and turns them into numbers only when they are read. Names are reduced to
 * a hash, which GetProperty looks up from the front of the list. Changes to a property use the
 * same search through Find. The getters for bools and numbers share As, which returns the default
 * if the property is missing or can't be parsed.
 */
#include "core/properties/QVPropertyList.h"
#include "core/QVCRC32.h"
#include "core/logging/QVOutput.h"
#include "core/text/StringExtensions.h"

namespace Quovell {
namespace {

// Repairs a number that was written with the decimal separator of some language: "1,5" becomes "1.5".
std::string SafeParseDecimal(std::string_view name, std::string value) {
    // Tries the comma before the slash and replaces each occurrence of the first one found. Only
    // this copy is repaired, so the error is logged again at the next read.
    for (const char separator : {',', '/'}) {
        if (!value.contains(separator)) continue;
        QVOutput::LogError(
            "Property Name: {} Value: {} was not saved using the InvariantCulture, replacing ',' with '.'", name,
            value);
        std::ranges::replace(value, separator, '.');
        break;
    }
    return StringExtensions::MakeAlphanumeric(value, ".+-");
}

}

std::uint32_t QVPropertyList::GetCRC(std::string_view name) { return QVCRC32::Generate(name, QVCRC32::Case::Lower); }

void QVPropertyList::AddProperty(std::string_view name, std::uint32_t nameCRC, std::string_view value) {
    // A hash of 0 means no property, and GetProperty would never find it.
    if (nameCRC == 0) return;
    if (value.contains('\n')) {
        QVOutput::LogError("Property '{}' cannot take a value with a line feed.", name);
    } else if (Property* property = Find(nameCRC)) {
        // Replacing the value leaves the property at its place in the list.
        property->value = value;
        // A property read from a file has only a hash, so it gets its name here. A name that is
        // already known is kept.
        if (property->name.empty()) property->name = name;
    } else {
        m_properties.push_back({std::string(value), nameCRC, std::string(name)});
    }
}

bool QVPropertyList::RemoveProperty(std::uint32_t nameCRC) {
    const Property* const property = GetProperty(nameCRC);
    // The distance from the first element is the index to erase. Afterwards the pointer only tells
    // whether a property was found.
    if (property) m_properties.erase(m_properties.begin() + (property - m_properties.data()));
    return property;
}

bool QVPropertyList::AssociateNameWithProperty(std::string_view name) {
    Property* const property = Find(GetCRC(name));
    // Unlike AddProperty, this also replaces a name that is already set.
    if (property) property->name = name;
    return property;
}

const QVPropertyList::Property* QVPropertyList::GetProperty(std::uint32_t nameCRC) const {
    const auto found = std::ranges::find(m_properties, nameCRC, &Property::nameCRC);
    return nameCRC == 0 || found == m_properties.end() ? nullptr : &*found;
}

std::string QVPropertyList::AsString(std::string_view name, std::string_view byDefault) const {
    const Property* const property = GetProperty(name);
    return property ? property->value : std::string(byDefault);
}

template <class T> T QVPropertyList::As(std::string_view name, T byDefault) const {
    const Property* const property = GetProperty(name);
    // A missing property is normal and isn't logged.
    if (!property) return byDefault;
    // Only floating-point types get the repair: AsFloat reads a stored "1,5" as 1.5, while AsInt
    // parses the text as it is stored.
    const std::optional<T> value =
        ParseNumber<T>(std::floating_point<T> ? SafeParseDecimal(name, property->value) : property->value);
    if (!value) QVOutput::LogError("Property '{}' holds no {}; its default is used.", name, CppName<T>());
    return value.value_or(byDefault);
}

// In this and the following getters, the type of byDefault selects T.
bool QVPropertyList::AsBool(std::string_view name, bool byDefault) const { return As(name, byDefault); }
int QVPropertyList::AsInt(std::string_view name, int byDefault) const { return As(name, byDefault); }
std::uint32_t QVPropertyList::AsUInt(std::string_view name, std::uint32_t byDefault) const {
    return As(name, byDefault);
}
std::int64_t QVPropertyList::AsLong(std::string_view name, std::int64_t byDefault) const { return As(name, byDefault); }
std::uint64_t QVPropertyList::AsULong(std::string_view name, std::uint64_t byDefault) const {
    return As(name, byDefault);
}
float QVPropertyList::AsFloat(std::string_view name, float byDefault) const { return As(name, byDefault); }
double QVPropertyList::AsDouble(std::string_view name, double byDefault) const { return As(name, byDefault); }

}
