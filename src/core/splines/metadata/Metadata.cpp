#include "core/splines/metadata/Metadata.h"
#include "core/logging/QVOutput.h"
#include "core/splines/metadata/MetadataValueType.h"
#include "engine/text/Numbers.h"

namespace Quovell {

REGISTER_TYPE(MetadataKeyType);

int Metadata::AsInt() const { return ParseNumber<int>(m_value).value_or(0); }
float Metadata::AsFloat() const { return ParseNumber<float>(m_value).value_or(0); }
bool Metadata::AsBool() const { return ParseNumber<bool>(m_value).value_or(false); }

namespace MetadataUtilities {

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
    if (name.empty()) return {};
    for (const Ref<Asset>& asset : Asset::All())
        if (asset->Name() == name && asset->GetType().IsA(type)) return asset;
    QVOutput::LogError("The referenced data asset {} was not found.", name);
    return {};
}

Metadata Interpolate(const Metadata& a, const Metadata& b, float t, MetadataInterpolationType type) {
    return a.m_key->ValueType()->Interpolate(a, b, Clamp01(t), type);
}

}
}
