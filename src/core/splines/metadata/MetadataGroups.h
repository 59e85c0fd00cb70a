#pragma once
#include "core/splines/metadata/Metadata.h"

namespace Quovell {

// A list of metadata entries that several surfaces or knots can share.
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

// The keys for which a MetadataFixedGroup must have values.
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

// A group that may contain any keys.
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

// All metadata of a surface or a knot.
struct MetadataGroups {
    bool HasData() const { return !m_groups.empty(); }
    // Returns the group with this key, or null. If several groups in m_groups have the key, returns the last of them.
    // Ignores changes of m_groups after the first call.
    Ref<MetadataGroup> GetGroup(Ref<const MetadataGroupKey> key) const;

    std::vector<MetadataKeyGroupPair> m_groups;
    mutable std::optional<std::map<std::string, Ref<MetadataGroup>>> m_groupDictionary; // by the GUID of the key

    DESCRIBE(MetadataGroups, void, m_groups)
};

struct SurfaceKnotMetadata {
    MetadataGroups Surface;
    // Metadata of the knots before and after the position. KnotB is empty at the last knot.
    std::optional<MetadataGroups> KnotA, KnotB;
    float T = 0; // where the position is between the two knots: 0 at KnotA, 1 at KnotB
};

// Lets authors of content files try out each type of spline metadata. Not used by the game itself.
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
