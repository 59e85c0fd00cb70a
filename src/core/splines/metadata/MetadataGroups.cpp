/*
 * Finds metadata groups by key, using a dictionary that the first lookup builds from the list of
 * pairs.
 */
#include "core/splines/metadata/MetadataGroups.h"

namespace Quovell {

REGISTER_TYPE(MetadataGroup);
REGISTER_TYPE(MetadataFixedGroupDefinition);
REGISTER_TYPE(MetadataFixedGroup);
REGISTER_TYPE(MetadataFlexiGroup);
REGISTER_TYPE(MetadataGroupKey);
REGISTER_TYPE(MetadataTestComponent);

Ref<MetadataGroup> MetadataGroups::GetGroup(Ref<const MetadataGroupKey> key) const {
    if (!m_groupDictionary) {
        m_groupDictionary.emplace();
        for (const MetadataKeyGroupPair& pair : m_groups)
            if (pair.Key) (*m_groupDictionary)[pair.Key->GetGUID()] = pair.Group;
    }
    // A null key is treated like an unknown one. Copies of this struct made after the first lookup
    // carry the built dictionary along.
    const auto found = key ? m_groupDictionary->find(key->GetGUID()) : m_groupDictionary->end();
    return found == m_groupDictionary->end() ? nullptr : found->second;
}

}
