#pragma once
#include "core/splines/metadata/Metadata.h"

namespace Quovell {

// Entries that several surfaces or knots may share.
class MetadataGroup : public ScriptableObjectWithGuid {
public:
    using Key = Ref<const MetadataKeyType>;

    virtual MetadataUtilities::Entries GetMetadata() const = 0;

    bool KeyTypeExists(Key key) const { return TryGetMetadata(key); }
    const Metadata* TryGetMetadata(Key key) const { return MetadataUtilities::TryGetMetadata(GetMetadata(), key); }
    void TryGetMetadata(Key key, std::vector<Metadata>& found) const {
        MetadataUtilities::TryGetMetadata(GetMetadata(), key, found);
    }
    template <class T> std::optional<T> TryGetValue(Key key) const {
        return MetadataUtilities::TryGetValue<T>(GetMetadata(), key);
    }
    template <class T> Ref<T> TryGetObject(Key key) const {
        return MetadataUtilities::TryGetObject<T>(GetMetadata(), key);
    }

    DESCRIBE(MetadataGroup, ScriptableObjectWithGuid)
};

// The keys that a fixed group has to fill.
class MetadataFixedGroupDefinition : public ScriptableObjectWithGuid {
public:
    std::span<const Ref<MetadataKeyType>> Keys() const { return m_keys; }

private:
    std::vector<Ref<MetadataKeyType>> m_keys;

    DESCRIBE(MetadataFixedGroupDefinition, ScriptableObjectWithGuid, m_keys)
};

struct MetadataFixedGroupData {
    Ref<MetadataFixedGroupDefinition> m_definition;
    std::vector<MetadataFixed> m_metadata;

    DESCRIBE(MetadataFixedGroupData, void, m_definition, m_metadata)
};

struct MetadataFlexiGroupData {
    std::vector<MetadataFlexi> m_metadata;

    DESCRIBE(MetadataFlexiGroupData, void, m_metadata)
};

class MetadataFixedGroup : public MetadataGroup {
public:
    MetadataUtilities::Entries GetMetadata() const override { return m_data.m_metadata; }

private:
    MetadataFixedGroupData m_data;

    DESCRIBE(MetadataFixedGroup, MetadataGroup, m_data)
};

// With whatever keys its author likes.
class MetadataFlexiGroup : public MetadataGroup {
public:
    MetadataUtilities::Entries GetMetadata() const override { return m_data.m_metadata; }

private:
    MetadataFlexiGroupData m_data;

    DESCRIBE(MetadataFlexiGroup, MetadataGroup, m_data)
};

class MetadataGroupKey : public ScriptableObjectWithGuid {
    DESCRIBE(MetadataGroupKey, ScriptableObjectWithGuid)
};

struct MetadataKeyGroupPair {
    Ref<MetadataGroupKey> Key;
    Ref<MetadataGroup> Group;

    DESCRIBE(MetadataKeyGroupPair, void, Key, Group)
};

// What a surface or a knot carries.
struct MetadataGroups {
    bool HasData() const { return !m_groups.empty(); }
    Ref<MetadataGroup> GetGroup(Ref<const MetadataGroupKey> key) const; // the last with that key

    std::vector<MetadataKeyGroupPair> m_groups;

    DESCRIBE(MetadataGroups, void, m_groups)
};

// What holds at one place of a surface.
struct SurfaceKnotMetadata {
    MetadataGroups Surface;
    std::optional<MetadataGroups> KnotA, KnotB; // before and after it; at the last knot only the first
    float T = 0;                                // the share of the way between them
};

// Has every form of metadata as a field, for authors to try how each is written.
class MetadataTestComponent : public Component {
    Ref<MetadataGroup> m_metadataGroup;
    std::vector<Ref<MetadataGroup>> m_metadataGroupArray;
    MetadataFlexiGroupData m_metadataFlexi;
    std::vector<MetadataFlexiGroupData> m_metadataFlexiArray;
    MetadataFixedGroupData m_metadataFixed;
    std::vector<MetadataFixedGroupData> m_metadataFixedArray;
    MetadataFlexi m_metadataIndividual;

    DESCRIBE(MetadataTestComponent, Component, m_metadataGroup, m_metadataGroupArray, m_metadataFlexi,
             m_metadataFlexiArray, m_metadataFixed, m_metadataFixedArray, m_metadataIndividual)
};

}
