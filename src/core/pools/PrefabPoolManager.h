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

    // Whether the report is shown. F8 flips it.
    bool GUIEnabled() const { return m_guiEnabled; }
    void SetGUIEnabled(bool enabled) { m_guiEnabled = enabled; }
    // A line for each pool, as of this frame; empty while it is switched off.
    const std::string& UsageReport() const { return m_info; }

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void DrawReport();

    bool m_guiEnabled = false;

    std::string m_info;
    Rect m_reportPlace{10, 10, 380, 240};
    bool m_drawsReport = false;
    std::vector<Ref<IPrefabPool>> m_pools;

    DESCRIBE(PrefabPoolManager, Component, m_guiEnabled, UsageReport)
};

}

using Quovell::PrefabPoolManager;
