#include "core/splines/metadata/MetadataGroups.h"

namespace Quovell {

REGISTER_TYPE(MetadataGroup);
REGISTER_TYPE(MetadataFixedGroupDefinition);
REGISTER_TYPE(MetadataFixedGroup);
REGISTER_TYPE(MetadataFlexiGroup);
REGISTER_TYPE(MetadataGroupKey);
REGISTER_TYPE(MetadataTestComponent);

Ref<MetadataGroup> MetadataGroups::GetGroup(Ref<const MetadataGroupKey> key) const {
    for (auto pair = m_groups.rbegin(); pair != m_groups.rend(); ++pair)
        if (pair->Key && pair->Key->Equals(key)) return pair->Group;
    return {};
}

}
