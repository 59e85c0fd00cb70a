/*
 * Keeps a list of pools, searches it by type, and builds the usage report from it. Pools add and
 * remove themselves. Entries that have become null are skipped until the next RegisterPool erases
 * them. One flag controls the text of the report and, in development builds, its window.
 */
#include "core/pools/PrefabPoolManager.h"
#include "core/logging/QVDebug.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Input.h"
#include "engine/ui/gui/Gui.h"

namespace Quovell {

REGISTER_TYPE(PrefabPoolManager);

static std::string UsageOf(const IPrefabPool& pool) {
    // Integer division rounds down: 7 of 30 gives 700 / 30 = 23. A pool without copies gives 0,
    // which avoids a division by zero.
    const int percentage = pool.MaxObjects() > 0 ? pool.UsedObjects() * 100 / pool.MaxObjects() : 0;
    return fmt::format("{} - {} - {}/{} - {}% - MaxUsed {} {}\n",
                       pool.ObjectPoolType() ? pool.ObjectPoolType()->Name() : "", pool.Name(), pool.UsedObjects(),
                       pool.MaxObjects(), percentage, pool.MaxUsedObjects(),
                       pool.HasOverflowed() ? "[Overflowed]" : "");
}

void PrefabPoolManager::OnCreate() {
    ProcessManager::RegisterSystem(this);
    // The flag may already be true here, but the window is added only by this call.
    if (m_guiEnabled) SetGUIEnabled(true);
    Input::OnPressed().Add(*this, [this](KeyName key) {
        if (key == KeyName::F8) SetGUIEnabled(!m_guiEnabled);
    });
}

void PrefabPoolManager::OnDestroy() { ProcessManager::UnregisterSystem(this); }

void PrefabPoolManager::RegisterPool(IPrefabPool& pool) {
    std::erase(m_pools, nullptr);
    m_pools.push_back(pool);
}

void PrefabPoolManager::UnregisterPool(IPrefabPool& pool) {
    if (const auto found = std::ranges::find(m_pools, Ref(pool)); found != m_pools.end()) m_pools.erase(found);
}

// If several pools share a type, the one registered first is returned.
Ref<IPrefabPool> PrefabPoolManager::GetPoolByType(Ref<const PrefabPoolType> type) const {
    for (const Ref<IPrefabPool>& pool : m_pools)
        if (pool && PrefabPoolType::Same(pool->ObjectPoolType(), type)) return pool;
    return nullptr;
}

void PrefabPoolManager::SetGUIEnabled(bool enabled) {
    m_guiEnabled = enabled;
    if (!QVDebug::IsDevelopmentBuild()) return;
    // Removing first keeps a repeated call with true from adding the window twice.
    Gui::Remove(*this);
    if (enabled) Gui::Add(*this, Bind<&PrefabPoolManager::DrawReport>(this));
}

std::string PrefabPoolManager::UsageReport() const {
    std::string report;
    for (const Ref<IPrefabPool>& pool : m_pools)
        if (m_guiEnabled && pool) report += UsageOf(*pool);
    return report;
}

void PrefabPoolManager::DrawReport() {
    // Both objects need names to last until the label is drawn. A temporary would be destroyed at
    // the end of its own line.
    const Gui::Panel panel("Prefab pools", m_reportPlace);
    const Gui::Scrolled scrolled("report", m_reportScroll);
    Gui::Label(UsageReport(), {.fontSize = 15, .wrap = true, .colour = Colours::white});
}

}
