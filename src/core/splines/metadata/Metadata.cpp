/*
 * Turns the text of metadata entries into numbers, bools and assets, and finds entries by key.
 * Entries keep their values as text, so the As methods parse it again on each call. Lookups scan
 * the list from the front, and interpolation is passed on to the value type of the key.
 */
#include "core/splines/metadata/Metadata.h"
#include "core/logging/QVOutput.h"
#include "core/splines/metadata/MetadataValueType.h"
#include "engine/text/Numbers.h"

namespace Quovell {

REGISTER_TYPE(MetadataKeyType);

int Metadata::AsInt() const { return MetadataUtilities::ConvertToInt(m_value); }
float Metadata::AsFloat() const { return MetadataUtilities::ConvertToFloat(m_value); }
bool Metadata::AsBool() const { return MetadataUtilities::ConvertToBool(m_value); }

namespace MetadataUtilities {

int ConvertToInt(std::string_view text) { return ParseNumber<int>(text).value_or(0); }
float ConvertToFloat(std::string_view text) { return ParseNumber<float>(text).value_or(0); }
bool ConvertToBool(std::string_view text) { return ParseNumber<bool>(text).value_or(false); }

const Metadata* TryGetMetadata(Entries entries, Ref<const MetadataKeyType> key) {
    for (const Metadata& entry : entries)
        if (MetadataKeyType::Same(entry.m_key, key)) return &entry;
    return nullptr;
}

void TryGetMetadata(Entries entries, Ref<const MetadataKeyType> key, std::vector<Metadata>& found) {
    for (const Metadata& entry : entries)
        if (MetadataKeyType::Same(entry.m_key, key)) found.push_back(entry);
}

Ref<Asset> ConvertToDataAsset(std::string_view name, const Type& type) {
    // An empty name means no reference, so it gives null without logging an error.
    if (name.empty()) return {};
    for (const Ref<Asset>& asset : Asset::All())
        if (asset->Name() == name && asset->GetType().IsA(type)) return asset;
    QVOutput::LogError("The referenced data asset {} was not found.", name);
    return {};
}

Metadata Interpolate(const Metadata& a, const Metadata& b, float t, MetadataInterpolationType type) {
    // The key of `a` alone selects the value type, so it must be set and have one. A t of 1.3 is
    // clamped to 1.
    return a.m_key->ValueType()->Interpolate(a, b, Clamp01(t), type);
}

}
}
