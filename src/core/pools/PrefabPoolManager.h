#pragma once
#include "core/pools/PrefabPool.h"
#include "core/systems/ISystem.h"

namespace Quovell {

// Knows all prefab pools, finds one by its type and tells how full they are. One stands in the global scene.
class PrefabPoolManager : public Component, public ISystem {
public:
    // A pool that registers twice stands twice. One that has gone is dropped.
    void RegisterPool(IPrefabPool& pool);
    void UnregisterPool(IPrefabPool& pool);
    Ref<IPrefabPool> GetPoolByType(Ref<const PrefabPoolType> type) const;

    // Whether the report is shown. In development builds F8 flips it.
    bool GUIEnabled() const { return m_guiEnabled; }
    void SetGUIEnabled(bool enabled);
    // A line for each pool; empty while it is switched off.
    std::string UsageReport() const;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void DrawReport();

    bool m_guiEnabled = false;

    Rect m_reportPlace{10, 80, 460, 300};
    Vector2 m_reportScroll;
    std::vector<Ref<IPrefabPool>> m_pools;

    DESCRIBE(PrefabPoolManager, Component, m_guiEnabled, UsageReport)
};

}

using Quovell::PrefabPoolManager;
