#pragma once
#include "core/config/ScriptableObjectWithGuid.h"

namespace Quovell {

class MetadataValueType;

ENUMERATION(MetadataInterpolationType, Constant, Linear)

// The key of a metadata entry. Each key has a type for its values, such as integer or text.
class MetadataKeyType : public ScriptableObjectWithGuid {
public:
    Ref<MetadataValueType> ValueType() const { return m_valueType; }

private:
    Ref<MetadataValueType> m_valueType;

    DESCRIBE(MetadataKeyType, ScriptableObjectWithGuid, m_valueType)
};

// A metadata entry: a value that content files attach to a surface or a knot. An invalid number reads as 0, and an
// invalid bool as false.
struct Metadata {
    const std::string& AsString() const { return m_value; }
    int AsInt() const;
    float AsFloat() const;
    bool AsBool() const;
    template <class T> Ref<T> AsObject() const { return m_valueObject.As<T>(); }

    Ref<MetadataKeyType> m_key;
    std::string m_value;
    Ref<Tracked> m_valueObject;

    DESCRIBE(Metadata, void, m_key, m_value, m_valueObject)
};

using MetadataFixed = Metadata;
using MetadataFlexi = Metadata;

// Functions that read lists of metadata entries. Keys are compared by their GUIDs.
namespace MetadataUtilities {

using Entries = std::span<const Metadata>;

// Returns 0 if the text is not a number.
int ConvertToInt(std::string_view text);
float ConvertToFloat(std::string_view text);
bool ConvertToBool(std::string_view text);

// Returns the first entry with this key, or null.
const Metadata* TryGetMetadata(Entries entries, Ref<const MetadataKeyType> key);
// Appends all entries with this key to `found`.
void TryGetMetadata(Entries entries, Ref<const MetadataKeyType> key, std::vector<Metadata>& found);

// T must be int, float, bool or std::string.
template <class T> std::optional<T> TryGetValue(Entries entries, Ref<const MetadataKeyType> key) {
    const Metadata* entry = TryGetMetadata(entries, key);
    if (!entry) return {};
    if constexpr (std::is_same_v<T, int>) return entry->AsInt();
    else if constexpr (std::is_same_v<T, float>) return entry->AsFloat();
    else if constexpr (std::is_same_v<T, bool>) return entry->AsBool();
    else return entry->AsString();
}
template <class T> Ref<T> TryGetObject(Entries entries, Ref<const MetadataKeyType> key) {
    const Metadata* entry = TryGetMetadata(entries, key);
    return entry ? entry->AsObject<T>() : nullptr;
}

// Returns the first loaded asset with this name and type. Logs an error if there is none.
Ref<Asset> ConvertToDataAsset(std::string_view name, const Type& type);
template <std::derived_from<Asset> T> Ref<T> ConvertToDataAsset(std::string_view name) {
    return ConvertToDataAsset(name, T::s_type).template As<T>();
}

// Interpolates between two entries with the same key. Only numbers can be interpolated linearly.
Metadata Interpolate(const Metadata& a, const Metadata& b, float t, MetadataInterpolationType type);
// Throws for `Linear`, unless T is int or float.
template <class T> T InterpolateValue(const T& a, const T& b, float t, MetadataInterpolationType type) {
    if (type == MetadataInterpolationType::Constant) return t < 1 ? a : b;
    if (type == MetadataInterpolationType::Linear) {
        if constexpr (std::is_same_v<T, float>) return Lerp(a, b, t);
        else if constexpr (std::is_same_v<T, int>) return TruncateToInt(Lerp(float(a), float(b), t));
    }
    throw std::invalid_argument("Unhandled interpolation type.");
}

}
}
