/*
 * Registers the metadata value types and implements the default interpolation, which picks one of
 * two texts.
 */
#include "core/splines/metadata/MetadataValueType.h"

namespace Quovell {

REGISTER_TYPE(MetadataValueType);
REGISTER_TYPE(MetadataValueTypeBool);
REGISTER_TYPE(MetadataValueTypeFloat);
REGISTER_TYPE(MetadataValueTypeInteger);
REGISTER_TYPE(MetadataValueTypeNull);
REGISTER_TYPE(MetadataValueTypeString);
REGISTER_TYPE(MetadataValueTypeStringList);
REGISTER_TYPE(MetadataValueTypeObject);
REGISTER_TYPE(MetadataValueTypeDataAsset);
REGISTER_TYPE(MetadataValueTypeTestEnum);

Metadata MetadataValueType::Interpolate(const Metadata& a, const Metadata& b, float t,
                                        MetadataInterpolationType type) const {
    // The result takes its key from `a`, whichever value is picked, and its m_valueObject stays
    // empty.
    return {a.m_key, MetadataUtilities::InterpolateValue(a.m_value, b.m_value, t, type)};
}

}
