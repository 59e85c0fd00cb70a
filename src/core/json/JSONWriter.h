#pragma once
#include "core/Engine.h"
#include "core/json/JSONDictionary.h"
#include "core/json/JSONText.h"
#include "engine/text/Date.h"

namespace Quovell {

enum class EncodeOptions { None, SkipNull };

template <class T>
concept JSONMapLike = std::ranges::range<T> && requires { typename T::mapped_type; };
// A concept for pointers, smart pointers and optionals.
template <class T>
concept JSONNullable = !std::is_array_v<T> && !std::is_convertible_v<T, std::string_view> && requires(const T& value) {
    bool(value);
    *value;
};

// Writes values of any type as JSON, in the form that servers expect: enumerations by name, dates as texts, maps as a
// JSONDictionary.
class JSONWriter {
public:
    explicit JSONWriter(EncodeOptions options) : m_options(options) {}

    template <class T> void SerializeValue(const T& value);
    std::string TakeText() { return std::move(m_json); }

private:
    template <class List> void SerializeArray(const List& list, const auto& serializeItem);
    template <class Map> void SerializeObject(const Map& map);
    template <class T> bool IsSkipped(const T& value) const;
    void SerializeRecord(const Type& type, void* record);
    void SerializeField(const Shape& shape, void* field);
    void SerializeFloats(const Shape& shape, void* field);
    void SerializeEnumeration(const Shape& shape, std::int64_t value);
    void SerializeKey(std::string_view key, JSONText::Separator& separator);
    bool IsSkipped(const Shape& shape, const void* field) const;

    EncodeOptions m_options;
    std::string m_json;
};

template <class T> void JSONWriter::SerializeValue(const T& value) {
    if constexpr (std::derived_from<T, IJsonObject>) value.Encode(m_json);
    else if constexpr (std::is_null_pointer_v<T>) m_json += "null";
    else if constexpr (std::is_convertible_v<T, std::string_view>) JSONText::AppendString(m_json, value);
    else if constexpr (std::same_as<T, DateTime>) SerializeValue(ToText(value, DateForms::roundTrip));
    else if constexpr (JSONNullable<T>) value ? SerializeValue(*value) : SerializeValue(nullptr);
    else if constexpr (JSONMapLike<T>) SerializeObject(value);
    else if constexpr (std::ranges::range<T>) SerializeArray(value, [&](const auto& item) { SerializeValue(item); });
    else if constexpr (std::derived_from<T, Tracked>)
        SerializeRecord(*value.DescribedType(), DescribedPart(const_cast<T&>(value)));
    else SerializeField(ShapeOf<T>(), const_cast<T*>(&value));
}

template <class List> void JSONWriter::SerializeArray(const List& list, const auto& serializeItem) {
    m_json += '[';
    JSONText::Separator separator;
    for (const std::ranges::range_value_t<List>& item : list) {
        separator.AppendTo(m_json);
        serializeItem(item);
    }
    m_json += ']';
}

template <class Map> void JSONWriter::SerializeObject(const Map& map) {
    JSONDictionary::EncodeOpening(m_json);
    for (const auto& [key, value] : map) {
        if (IsSkipped(value)) continue;
        m_json += ", ";
        SerializeValue(key);
        m_json += ':';
        SerializeValue(value);
    }
    m_json += '}';
}

template <class T> bool JSONWriter::IsSkipped([[maybe_unused]] const T& value) const {
    if constexpr (JSONNullable<T>) return m_options == EncodeOptions::SkipNull && !value;
    else return false;
}

}

using Quovell::EncodeOptions;
