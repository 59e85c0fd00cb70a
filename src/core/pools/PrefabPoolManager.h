#pragma once
#include "core/pools/PrefabPool.h"
#include "core/systems/ISystem.h"

namespace Quovell {

// Knows all prefab pools, finds them by type, and reports how full they are. The only PrefabPoolManager is in the
// global scene.
class PrefabPoolManager : public Component, public ISystem {
public:
    // Register each pool only once. Duplicates are not detected.
    void RegisterPool(IPrefabPool& pool);
    void UnregisterPool(IPrefabPool& pool);
    Ref<IPrefabPool> GetPoolByType(Ref<const PrefabPoolType> type) const;

    // True while there is a report on how full each pool is. The key F8 switches it on and off. Only development builds
    // show it in a window.
    bool GUIEnabled() const { return m_guiEnabled; }
    void SetGUIEnabled(bool enabled);
    // Returns a line for each pool, or an empty text while the report is switched off.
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
