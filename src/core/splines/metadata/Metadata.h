#pragma once
#include "core/config/ScriptableObjectWithGuid.h"

namespace Quovell {

class MetadataValueType;

ENUMERATION(MetadataInterpolationType, Constant, Linear)

// Names one kind of entry, and says how its value is read.
class MetadataKeyType : public ScriptableObjectWithGuid {
public:
    Ref<MetadataValueType> ValueType() const { return m_valueType; }

private:
    Ref<MetadataValueType> m_valueType;

    DESCRIBE(MetadataKeyType, ScriptableObjectWithGuid, m_valueType)
};

// A value that an author has attached to a surface or a knot. A text that does not parse reads as 0 or false.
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

// By the kind of group that holds it.
using MetadataFixed = Metadata;
using MetadataFlexi = Metadata;

// Look-ups in a list of entries. Keys are compared by their GUIDs.
namespace MetadataUtilities {

using Entries = std::span<const Metadata>;

// 0 or false for a text that does not parse.
int ConvertToInt(std::string_view text);
float ConvertToFloat(std::string_view text);
bool ConvertToBool(std::string_view text);

const Metadata* TryGetMetadata(Entries entries, Ref<const MetadataKeyType> key); // the first
// Appends all of that key.
void TryGetMetadata(Entries entries, Ref<const MetadataKeyType> key, std::vector<Metadata>& found);

// As text, int, float or bool.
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

// The first loaded asset of that name and class. A name that none has is an error.
Ref<Asset> ConvertToDataAsset(std::string_view name, const Type& type);
template <std::derived_from<Asset> T> Ref<T> ConvertToDataAsset(std::string_view name) {
    return ConvertToDataAsset(name, T::s_type).template As<T>();
}

// By the value type of the first one's key.
Metadata Interpolate(const Metadata& a, const Metadata& b, float t, MetadataInterpolationType type);
// Only numbers can be `Linear`.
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
