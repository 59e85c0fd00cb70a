#pragma once
#include "core/Engine.h"

namespace Quovell {

// The base of assets that are the same when their GUIDs are, as two copies from different bundles.
class ScriptableObjectWithGuid : public Asset {
public:
    const std::string& GetGUID() const { return m_guid; }
    void SetGUID(std::string guid) { m_guid = std::move(guid); }

    bool Equals(Ref<const ScriptableObjectWithGuid> other) const { return other && other->m_guid == m_guid; }
    // Two nones are the same too. The == of references would tell copies apart.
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
