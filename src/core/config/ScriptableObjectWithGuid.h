#pragma once
#include "core/Engine.h"

namespace Quovell {

// Base class for assets that are equal if they have the same GUID, for example two copies from different bundles.
class ScriptableObjectWithGuid : public Asset {
public:
    const std::string& GetGUID() const { return m_guid; }
    void SetGUID(std::string guid) { m_guid = std::move(guid); }

    bool Equals(Ref<const ScriptableObjectWithGuid> other) const { return other && other->m_guid == m_guid; }
    // Returns true if both assets have the same GUID, or if both are null.
    static bool Same(Ref<const ScriptableObjectWithGuid> a, Ref<const ScriptableObjectWithGuid> b) {
        return a ? a->Equals(b) : !b;
    }
    std::size_t Hash() const { return std::hash<std::string>()(m_guid); }

private:
    std::string m_guid;

    DESCRIBE(ScriptableObjectWithGuid, Asset, m_guid)
};

}

using Quovell::ScriptableObjectWithGuid;
