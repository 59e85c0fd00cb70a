/*
 * Builds the manifest line for one meta-data entry, where the value type decides which attribute
 * carries the value.
 */
#pragma once
#include "core/Engine.h"

namespace Quovell {

ENUMERATION(MetadataValueType, Value, Resource)

// One meta-data entry that a module adds to the manifest of an Android build.
struct AndroidManifestMetadata {
    static constexpr std::string_view DefaultValueTypeString = "value";

    std::string_view GetValueTypeString() const {
        return valueType == MetadataValueType::Resource ? "resource" : DefaultValueTypeString;
    }
    // The name "a.b" with the value "7" gives android:name="a.b" android:value="7". Both texts are
    // inserted unchanged, so they must already be valid in an XML attribute.
    std::string FormatMetadataString(std::string_view indent) const {
        return fmt::format(R"({}<meta-data android:name="{}" android:{}="{}" />)", indent, name, GetValueTypeString(),
                           value);
    }

    std::string name, value;
    MetadataValueType valueType = MetadataValueType::Value;

    DESCRIBE(AndroidManifestMetadata, void, name, value, valueType)
};

}
